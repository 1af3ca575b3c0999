namespace csharp QV.Config

struct LocalizedString {
  1: optional string key
  2: optional string value
}

struct LocalizationData {
  1: required string language
  10: required map<string, LocalizedString> strings
}
