using System.Collections;
using QV.Config;
using QV.Protocol;
using Vantorial.Engine;

namespace QV;

/// <summary>What the player has to answer before he sees the first screen.</summary>
public sealed partial class SceneManager
{
    private static readonly LocalizedString ARF_HEADER = LocalizedString.Create("ARF_HEADER", "Welcome!");
    private static readonly LocalizedString ARF_MIGRATION_HEADER = LocalizedString.Create("ARF_MIGRATION_HEADER", "Account Recovery");
    private static readonly LocalizedString ARF_RETURNING_MESSAGE = LocalizedString.Create("ARF_RETURNING_MESSAGE", "Are you a new or returning player?");
    private static readonly LocalizedString ARF_MIGRATION_MESSAGE = LocalizedString.Create("ARF_MIGRATION_MESSAGE",
        "The Vantorial App recently migrated some technical services. It looks like your data didn't migrate automatically, but no need to worry. "
        + "Follow the account recovery flow to re-link your account!");
    private static readonly LocalizedString ARF_RETURNING_BTN = LocalizedString.Create("ARF_RETURNING_BTN", "Returning");
    private static readonly LocalizedString ARF_NEW_BTN = LocalizedString.Create("ARF_NEW_BTN", "New");
    private static readonly LocalizedString ARF_SKIP_BTN = LocalizedString.Create("ARF_SKIP_BTN", "Skip");
    private static readonly LocalizedString ARF_ACCOUNT_RECOVERY_BTN = LocalizedString.Create("ARF_ACCOUNT_RECOVERY_BTN", "Recover");

    private bool _hasConfirmedNewPlayer, _hasConfirmedAccountRecoveryRequired, _isDoneWithAccountRecovery;

    /// <summary>On the way to every screen; once everything is settled, it costs nothing.</summary>
    private IEnumerator PassEntryGates()
    {
        var startup = StartupManager.Instance;
        if (startup.LegalSettingsChecked) yield break;
        if (!startup.SafeMode && ProfileManager.Player is { IsNewUser: true })
        {
            yield return WaitForReturningPlayerQuestion();
            if (_hasConfirmedAccountRecoveryRequired) yield return WaitForAccountRecovery();
        }
        yield return WaitForLegalAcceptance();
    }

    private IEnumerator WaitForReturningPlayerQuestion() => Ask(
        () => AlertViewPopupModel.TwoChoices(ARF_HEADER, ARF_RETURNING_MESSAGE,
            ARF_RETURNING_BTN, _ => Answer(out _hasConfirmedAccountRecoveryRequired), ARF_NEW_BTN, _ => Answer(out _hasConfirmedNewPlayer)),
        () => _hasConfirmedNewPlayer || _hasConfirmedAccountRecoveryRequired);

    /// <summary>Whoever has read how to get his account back skips this.</summary>
    private IEnumerator WaitForAccountRecovery() => Ask(
        () => AlertViewPopupModel.TwoChoices(ARF_MIGRATION_HEADER, ARF_MIGRATION_MESSAGE,
            ARF_ACCOUNT_RECOVERY_BTN, _ => World.Service<Device>().OpenAddress(SupportSite.AccountRecovery), ARF_SKIP_BTN, _ => Answer(out _isDoneWithAccountRecovery), dimButton1: false, dimButton2: true),
        () => _isDoneWithAccountRecovery);

    private IEnumerator WaitForLegalAcceptance()
    {
        var startup = StartupManager.Instance;
        while (!startup.SafeMode && ProfileManager.Player is { } player && ConfigManager.Data?.LegalSettings is { Enabled: true } legal)
        {
            var terms = legal.TermsOfServiceVersion > (player.Stats?.TermsOfServiceVersion ?? 0);
            var privacy = legal.PrivacyPolicyVersion > (player.Stats?.PrivacyPolicyVersion ?? 0);
            if (!terms && !privacy) break;
            var (title, body, button) = WordsFor(legal, player.IsNewUser, terms, privacy);
            var accepted = false;
            yield return Ask(() => AlertViewPopupModel.OneChoice(title, body, button, _ => Answer(out accepted)), () => accepted);

            var response = ThriftServer.Instance.QueueRequest<LegalAcceptResponse>(new()
            {
                Url = ProtocolConstants.LegalAcceptUrl,
                // 0 stands for what was not asked.
                Payload = new LegalAcceptRequest
                {
                    TermsOfServiceVersion = terms ? legal.TermsOfServiceVersion : 0,
                    PrivacyPolicyVersion = privacy ? legal.PrivacyPolicyVersion : 0,
                    // No machine that runs this game tells advertisers who plays.
                    IdfaOptIn = false,
                },
            });
            while (!response.Done) yield return null;
            // Nothing is settled until the server knows of it.
            if (response.Payload is not null) break;
        }
        startup.LegalizedSetup();
    }

    private static (LocalizedString Title, LocalizedString Body, LocalizedString Button) WordsFor(LegalSettings legal, bool isNew, bool terms, bool privacy) =>
        isNew ? (legal.InitialTitle, legal.InitialBody, legal.InitialButton)
        : terms && privacy ? (legal.UpdatedBothTitle, legal.UpdatedBothBody, legal.UpdatedBothButton)
        : terms ? (legal.UpdatedTermsOfServiceTitle, legal.UpdatedTermsOfServiceBody, legal.UpdatedTermsOfServiceButton)
        : (legal.UpdatedPrivacyPolicyTitle, legal.UpdatedPrivacyPolicyBody, legal.UpdatedPrivacyPolicyButton);

    /// <summary>Somebody may clear all popups meanwhile: then the question comes again.</summary>
    private static IEnumerator Ask(Func<AlertViewPopupModel> question, Func<bool> answered)
    {
        while (!answered())
        {
            var popup = question();
            popup.DisableScrimTapDefaultActions = true;
            PopupManager.Instance.LoadPopup(popup);
            while (!answered() && PopupManager.Instance.Holds(popup)) yield return null;
        }
    }

    private static void Answer(out bool flag)
    {
        flag = true;
        PopupManager.Instance.PopPopup();
    }
}
