// A browser's sheet is dragged only at its top and its layer keeps clear of the keyboard, so the plain views are enough.
export { FlatList as SheetFlatList, ScrollView as SheetScrollView, TextInput as SheetTextInput } from 'react-native';
