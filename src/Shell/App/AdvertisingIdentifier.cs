namespace QV;

/// <summary>
/// The advertising identifier of the device. Empty by default; platforms that have one provide a subclass.
/// </summary>
public class AdvertisingIdentifier
{
    public enum IDFAStatus { Unknown, OptInRequired, Restricted, Denied, Authorized }

    /// <summary>Empty if the player or the platform doesn't provide it.</summary>
    public virtual string Value => "";

    public virtual IDFAStatus Status => IDFAStatus.Restricted;

    /// <summary>
    /// Whether the platform shows its own opt-in prompt. Otherwise the player is sent to the system settings.
    /// </summary>
    public virtual bool HasOptInPrompt => false;

    /// <param name="answered">Called when the player has decided.</param>
    public virtual void PromptForIdentifier(Action answered) => answered();

    public virtual void OpenPrivacySettings() { }
}
