import { useEffect, useRef, useState, type ComponentRef, type ReactNode } from 'react';
import { StyleSheet, View, type ScrollView } from 'react-native';
import { useTranslation } from '@/i18n/useTranslation';
import { BrimoraBrand } from '@/ui/artwork/BrimoraBrand';
import { useKeyboardShown } from '@/ui/keyboard/useKeyboardShown';
import { ScrolledPageContext } from '@/ui/layout/ScrolledIntoView';
import {
  COMPACT_SCROLL_PADDING_TOP,
  computeHeadedActionLayout,
  CTA_MAX_WIDTH,
  MIN_BRAND_CTA_GAP,
} from './authEntryLayout';
import { AuthEntryPage } from './AuthEntryPage';
import { useAuthEntryWindow } from './useAuthEntryWindow';

type Props = {
  onBack: () => void;
  /** The texts under the brand. */
  heading: ReactNode;
  /** An estimate that is used until the heading has been measured. */
  approxHeadingHeight: number;
  approxActionHeight: number;
  /** Scrolls to the end when it turns true: on a phone, a message under the providers is out of sight. */
  revealsEnd: boolean;
  children: ReactNode;
};

/** The brand where the hub has it, a heading, and the action column below. */
export function HeadedActionPage({
  onBack,
  heading,
  approxHeadingHeight,
  approxActionHeight,
  revealsEnd,
  children,
}: Props) {
  const { language } = useTranslation();
  const { measures, insetsBottom, ctaWidth, pageLayout } = useAuthEntryWindow();
  const keyboardShown = useKeyboardShown();
  const [measured, setMeasured] = useState({ language, height: 0 });
  const scrollRef = useRef<ComponentRef<typeof ScrollView>>(null);

  useEffect(() => {
    if (revealsEnd) scrollRef.current?.scrollToEnd();
  }, [revealsEnd]);

  const { brandTop, actionTop, scrolls } = computeHeadedActionLayout({
    ...measures,
    insetsBottom,
    headingHeight: (measured.language === language && measured.height) || approxHeadingHeight,
    actionHeight: approxActionHeight,
  });
  const isFixed = !scrolls && !keyboardShown;
  const scrolling = keyboardShown
    ? { paddingTop: COMPACT_SCROLL_PADDING_TOP, flexGrow: 0 }
    : { paddingTop: Math.max(COMPACT_SCROLL_PADDING_TOP, brandTop) };

  return (
    <AuthEntryPage
      {...pageLayout}
      scrollRef={scrollRef}
      onBack={onBack}
      contentStyle={isFixed ? { paddingTop: brandTop } : scrolling}
    >
      <View style={[styles.brand, isFixed && { minHeight: actionTop - brandTop }]}>
        <BrimoraBrand />
        <View
          key={language}
          onLayout={({ nativeEvent }) => setMeasured({ language, height: Math.ceil(nativeEvent.layout.height) })}
        >
          {heading}
        </View>
      </View>
      <View style={{ width: ctaWidth }}>
        <ScrolledPageContext value={scrollRef}>{children}</ScrolledPageContext>
      </View>
    </AuthEntryPage>
  );
}

const styles = StyleSheet.create({
  brand: { width: '100%', maxWidth: CTA_MAX_WIDTH, paddingBottom: MIN_BRAND_CTA_GAP },
});
