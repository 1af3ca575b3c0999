/*
 * Presses a consent button inside an alert and checks whether the player is asked, sent to the
 * privacy settings or neither, and that the alert is closed in the end. Telephone records what was
 * called and keeps the callback, so the test decides when the player answers.
 */
using QV.Tests.Nav;
using Vantorial.Engine;
using static QV.AdvertisingIdentifier;

namespace QV.Tests;

public sealed class AdvertisingTests : LayerTest
{
    private sealed class Telephone(IDFAStatus status, bool hasPrompt) : AdvertisingIdentifier
    {
        public Action? Answer { get; private set; }
        public bool ShowsSettings { get; private set; }

        public override IDFAStatus Status => status;
        public override bool HasOptInPrompt => hasPrompt;
        public override void PromptForIdentifier(Action answered) => Answer = answered;
        public override void OpenPrivacySettings() => ShowsSettings = true;
    }

    [Theory]
    [InlineData(IDFAStatus.Restricted, true, false, false)]
    [InlineData(IDFAStatus.OptInRequired, true, true, false)]
    [InlineData(IDFAStatus.OptInRequired, false, false, true)]
    [InlineData(IDFAStatus.Denied, true, false, true)]
    public void The_consent_question_closes_wherever_the_player_decides(IDFAStatus status, bool hasPrompt, bool asks, bool showsSettings)
    {
        var phone = new Telephone(status, hasPrompt);
        World.Provide<AdvertisingIdentifier>(phone);
        Start();
        Modals.PushModal(AlertViewModalModel.OneChoice("May we?", "", "YES", null));
        Settle();
        ButtonWith("YES").Object.Add(new AdvertisingIdOptInButton()).OnClick(null);
        Settle();
        Assert.Equal((asks, showsSettings), (phone.Answer is not null, phone.ShowsSettings));
        // Only the Restricted row has nothing to wait for, so its alert is closed already.
        Assert.Equal(asks || showsSettings, Modals.ModalIsActive);

        // Ends both kinds of waiting: the callback answers a prompt, and losing and regaining the
        // focus is a return from the settings. Without a prompt the callback is null, and only the
        // focus counts.
        phone.Answer?.Invoke();
        World.Pointer.Push(new InputEvent.WindowFocus(false));
        World.Pointer.Push(new InputEvent.WindowFocus(true));
        Settle();
        Assert.False(Modals.ModalIsActive);
    }
}
