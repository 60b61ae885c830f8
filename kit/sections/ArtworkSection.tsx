import { StyleSheet, View } from 'react-native';
import { palette } from '@/theme/palette';
import { radius, spacing } from '@/theme/scales';
import { BrimoraBrand } from '@/ui/artwork/BrimoraBrand';
import * as vendorMarks from '@/ui/artwork/vendorMarks';
import { Row, Section } from './Section';

export function ArtworkSection() {
  return (
    <Section title="Artwork">
      <View style={styles.brand}>
        <BrimoraBrand />
      </View>
      <Row>
        {Object.entries(vendorMarks).map(([name, Mark]) => (
          <View key={name} style={styles.tile}>
            <Mark width={22} height={22} color={palette.gray[700]} fill={palette.gray[700]} accessibilityLabel={name} />
          </View>
        ))}
      </Row>
    </Section>
  );
}

const styles = StyleSheet.create({
  brand: { paddingVertical: spacing.md },
  tile: { padding: spacing.sm, borderRadius: radius.md, backgroundColor: palette.gray[100] },
});
