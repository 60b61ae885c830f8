import { useEffect, useLayoutEffect, useRef } from 'react';
import { View } from 'react-native';
import { followPointer } from './followPointer.web';
import { LIFTED_SCALE, LIFTED_Z_INDEX, useRowGesture, type DraggableRowProps } from './useRowGesture';

const RETURN_MS = 180;

/** Built on pointer events: the gesture and animation libraries would add a megabyte to the web app. */
export function DraggableChatRowWrapper(props: DraggableRowProps) {
  const { phase, lifted, liftedStyle, report } = useRowGesture(props);
  const element = useRef<HTMLDivElement>(null);

  useEffect(() => {
    const row = element.current;
    return row ? followPointer(row, () => phase.current, report) : undefined;
  }, [phase, report]);

  // The list puts each row into a box that clips it and stacks it, so it is the box that has to give way.
  useLayoutEffect(() => {
    const row = element.current;
    const box = row?.parentElement;
    if (!lifted || !row || !box) return undefined;
    const { contain, zIndex } = box.style;
    Object.assign(box.style, { contain: 'layout style', zIndex: LIFTED_Z_INDEX });
    return () => {
      const { translate } = row.style;
      row.style.translate = '';
      const restoreBox = () => Object.assign(box.style, { contain, zIndex });
      if (translate)
        row
          .animate({ translate: [translate, '0 0'] }, { duration: RETURN_MS, easing: 'ease-out' })
          .finished.then(restoreBox, restoreBox);
      else restoreBox();
    };
  }, [lifted]);

  return (
    <div ref={element} style={{ scale: lifted ? LIFTED_SCALE : 1, transition: `scale ${RETURN_MS}ms` }}>
      <View style={liftedStyle}>{props.children}</View>
    </div>
  );
}
