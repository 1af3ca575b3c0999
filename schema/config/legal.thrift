namespace csharp QV.Config

include "gates.thrift"
include "texts.thrift"

struct LegalSettings {
  2: required bool enabled
  3: required OptInType optInType
  5: optional gates.Gate2 idfaGate
  10: required string termsOfServiceUrl
  11: required i32 termsOfServiceVersion
  12: required string privacyPolicyUrl
  13: required i32 privacyPolicyVersion
  14: required string softwareLicensingUrl
  20: required texts.LocalizedString initialTitle
  21: required texts.LocalizedString initialBody
  22: required texts.LocalizedString initialButton
  23: required string initialIosOptInPrefabId
  30: required texts.LocalizedString updatedTermsOfServiceTitle
  31: required texts.LocalizedString updatedTermsOfServiceBody
  32: required texts.LocalizedString updatedTermsOfServiceButton
  40: required texts.LocalizedString updatedPrivacyPolicyTitle
  41: required texts.LocalizedString updatedPrivacyPolicyBody
  42: required texts.LocalizedString updatedPrivacyPolicyButton
  50: required texts.LocalizedString updatedBothTitle
  51: required texts.LocalizedString updatedBothBody
  52: required texts.LocalizedString updatedBothButton
}

enum OptInType {
  Disabled = 0
  SingleModal = 1
  AfterLegalModal = 2
}
