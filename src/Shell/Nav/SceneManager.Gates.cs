using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>The questions that the player has to answer before the first screen.</summary>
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

    private static readonly LocalizedString TermsLink = LocalizedString.Create("LEGAL_TERMS_LINK", "Terms of Service");
    private static readonly LocalizedString PrivacyLink = LocalizedString.Create("LEGAL_PRIVACY_LINK", "Privacy Policy");

    /// <summary>The setting that stores which account the player has confirmed as new.</summary>
    private const string ConfirmedNewPlayer = "confirmedNewPlayer";

    private bool _hasConfirmedNewPlayer, _hasConfirmedAccountRecoveryRequired, _isDoneWithAccountRecovery;

    /// <summary>Runs before every screen. Ends immediately once everything is answered.</summary>
    private IEnumerator PassEntryGates()
    {
        var startup = StartupManager.Instance;
        // The loading screen can appear before the player is known. The next screen asks then.
        if (startup.LegalSettingsChecked || !startup.IsStartupCompleted) yield break;
        // Players without experience points may be signed in to the wrong account.
        if (!startup.SafeMode && ProfileManager.Player is { IsNewUser: true, BasicInfo.GamerId: var account })
        {
            var settings = ServerAddress.Current.Settings;
            if (settings.GetText(ConfirmedNewPlayer) != account) yield return WaitForReturningPlayerQuestion();
            if (_hasConfirmedAccountRecoveryRequired) yield return WaitForAccountRecovery();
            if (_hasConfirmedNewPlayer)
            {
                settings.Set(ConfirmedNewPlayer, account);
                settings.Save();
            }
        }
        yield return WaitForLegalAcceptance();
    }

    private IEnumerator WaitForReturningPlayerQuestion() => Ask(() =>
    {
        var question = AlertViewPopupModel.TwoChoices(ARF_HEADER, ARF_RETURNING_MESSAGE,
            ARF_RETURNING_BTN, _ => Answer(out _hasConfirmedAccountRecoveryRequired), ARF_NEW_BTN, _ => Answer(out _hasConfirmedNewPlayer), dimButton1: false);
        question.Greets = true;
        return question;
    }, () => _hasConfirmedNewPlayer || _hasConfirmedAccountRecoveryRequired);

    /// <summary>Shown until the player confirms having read how to recover an account.</summary>
    private IEnumerator WaitForAccountRecovery() => Ask(
        () => AlertViewPopupModel.TwoChoices(ARF_MIGRATION_HEADER, ARF_MIGRATION_MESSAGE,
            ARF_ACCOUNT_RECOVERY_BTN, _ => URLHelper.OpenURL("help"), ARF_SKIP_BTN, _ => Answer(out _isDoneWithAccountRecovery),
            dimButton1: false, dimButton2: true),
        () => _isDoneWithAccountRecovery);

    private IEnumerator WaitForLegalAcceptance()
    {
        var startup = StartupManager.Instance;
        if (!startup.SafeMode && ProfileManager.Player is { } player && ConfigManager.Data?.LegalSettings is { Enabled: true } legal)
        {
            // A version of 0 means that it doesn't need to be accepted.
            var terms = legal.TermsOfServiceVersion > (player.Stats?.TermsOfServiceVersion ?? 0) ? legal.TermsOfServiceVersion : 0;
            var privacy = legal.PrivacyPolicyVersion > (player.Stats?.PrivacyPolicyVersion ?? 0) ? legal.PrivacyPolicyVersion : 0;
            var optIn = player.IsNewUser ? FindOptInModal(legal) : null;
            // One dialog may ask for everything at once.
            if ((terms > 0 || privacy > 0 || optIn is not null) && (optIn is null || legal.OptInType != OptInType.SingleModal))
            {
                var (title, body, button) = WordsFor(legal, player.IsNewUser, terms > 0, privacy > 0);
                var text = $"{body}\n\n{LinkTo(legal.TermsOfServiceUrl, TermsLink)}\n{LinkTo(legal.PrivacyPolicyUrl, PrivacyLink)}";
                yield return Accept(() => AskFor(title, text, button, greets: player.IsNewUser), terms, privacy);
            }
            if (optIn is not null) yield return Accept(() => YieldUntilModalDone(optIn), terms, privacy);
        }
        startup.LegalizedSetup();
    }

    private static string LinkTo(string address, LocalizedString text) => $"<link={URLHelper.Complete(address)}><color=#8fd8cc><u>{text}</u></color></link>";

    private static IEnumerator AskFor(LocalizedString title, string body, LocalizedString button, bool greets)
    {
        var accepted = false;
        return Ask(() =>
        {
            var question = AlertViewPopupModel.OneChoice(title, body, button, _ => Answer(out accepted));
            question.Greets = greets;
            return question;
        }, () => accepted);
    }

    /// <summary>If the server refuses the answer, the game goes on, and asks again at its next start.</summary>
    private static IEnumerator Accept(Func<IEnumerator> question, int terms, int privacy)
    {
        yield return question();
        yield return ProfileManager.AcceptLegal(terms, privacy);
    }

    /// <summary>Returns the dialog about the advertising identifier, on platforms that let players decide.</summary>
    private TemplateAssetModalModel? FindOptInModal(LegalSettings legal)
    {
        if (legal.OptInType == OptInType.Disabled || !Gate2Helpers.ShouldShow(legal.IdfaGate)
            || World.Service<AdvertisingIdentifier>() is not { HasOptInPrompt: true, Status: AdvertisingIdentifier.IDFAStatus.OptInRequired }
            || TemplateAssetModalModel.ModelForTemplatePrefabId(legal.InitialIosOptInPrefabId) is not { } model) return null;
        model.AppearAnimation = model.DisappearAnimation = TemplateAssetModalModel.Animation.Scale;
        return model;
    }

    private static (LocalizedString Title, LocalizedString Body, LocalizedString Button) WordsFor(LegalSettings legal, bool isNew, bool terms, bool privacy) =>
        isNew ? (legal.InitialTitle, legal.InitialBody, legal.InitialButton)
        : terms && privacy ? (legal.UpdatedBothTitle, legal.UpdatedBothBody, legal.UpdatedBothButton)
        : terms ? (legal.UpdatedTermsOfServiceTitle, legal.UpdatedTermsOfServiceBody, legal.UpdatedTermsOfServiceButton)
        : (legal.UpdatedPrivacyPolicyTitle, legal.UpdatedPrivacyPolicyBody, legal.UpdatedPrivacyPolicyButton);

    /// <summary>Repeats the question if the popup was closed without an answer.</summary>
    private static IEnumerator Ask(Func<AlertViewPopupModel> question, Func<bool> answered)
    {
        while (!answered())
        {
            var popup = question();
            popup.DisableScrimTapDefaultActions = true;
            yield return PopupManager.Instance.LoadPopup(popup);
        }
    }

    private static void Answer(out bool flag)
    {
        flag = true;
        PopupManager.Instance.PopPopup();
    }
}
