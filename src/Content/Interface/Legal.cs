using QV.Config;

namespace QV.Content;

public sealed class Legal : Chapter
{
    public override void Write() => Data.LegalSettings = Members.Complete(new LegalSettings
    {
        Enabled = true,
        TermsOfServiceVersion = 1,
        TermsOfServiceUrl = "terms",
        PrivacyPolicyVersion = 1,
        PrivacyPolicyUrl = "privacy",
        SoftwareLicensingUrl = "licences",
        InitialTitle = Text("Welcome to the Paper Theatre"),
        InitialBody = Text("By taking your seat you accept our terms of service and our privacy policy."),
        InitialButton = Text("TAKE MY SEAT"),
        UpdatedTermsOfServiceTitle = Text("New terms of service"),
        UpdatedTermsOfServiceBody = Text("We have changed our terms of service. Please have a look."),
        UpdatedTermsOfServiceButton = Text("ACCEPT"),
        UpdatedPrivacyPolicyTitle = Text("New privacy policy"),
        UpdatedPrivacyPolicyBody = Text("We have changed our privacy policy. Please have a look."),
        UpdatedPrivacyPolicyButton = Text("ACCEPT"),
        UpdatedBothTitle = Text("New terms and privacy policy"),
        UpdatedBothBody = Text("We have changed our terms of service and our privacy policy. Please have a look."),
        UpdatedBothButton = Text("ACCEPT"),
    });
}
