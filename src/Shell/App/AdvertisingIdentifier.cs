namespace QV;

/// <summary>The number by which advertisers know a device. Most machines have none to give; one that has provides its own.</summary>
public class AdvertisingIdentifier
{
    public enum IDFAStatus { Unknown, OptInRequired, Restricted, Denied, Authorized }

    public virtual IDFAStatus Status => IDFAStatus.Restricted;

    /// <summary>Whether the machine itself asks the player. Otherwise he is sent to its settings.</summary>
    public virtual bool HasOptInPrompt => false;

    /// <param name="answered">Called when the player has decided.</param>
    public virtual void PromptForIdentifier(Action answered) => answered();

    public virtual void OpenPrivacySettings() { }
}
