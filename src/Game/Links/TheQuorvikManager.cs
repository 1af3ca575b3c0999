using System.Collections;
using System.Security.Cryptography;
using System.Text;
using QV.Config;
using QV.Protocol;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Handles links from outside the game, such as "vantorial://scene/Store/Gem". They are untrusted: only places that
/// the configuration allows are opened, and a link can do no more than show a screen.
/// </summary>
public sealed class TheQuorvikManager : SingletonNamedObject<TheQuorvikManager>
{
    /// <summary>Bypasses the list of allowed places, for developers.</summary>
    private const string Magic = "vantorial://magic/";

    private const string SceneMark = "://scene/", AccountLink = "vantorial://velka_auth", LinkInvitation = "://linkthequorvik";

    private static readonly LocalizedString LINK_THE_QUORVIK = LocalizedString.Create("QUORVIK_LINK_MODAL_TITLE", "LINK TO THE QUORVIK");
    private static readonly LocalizedString LinkQuestion = LocalizedString.Create("QUORVIK_LINK_MODAL_BODY",
        "The Quorvik keeps your profile and your conversations. Shall it know this game?");
    private static readonly LocalizedString LinkLater = LocalizedString.Create("QUORVIK_LINK_MODAL_CANCEL", "LATER");
    private static readonly LocalizedString LinkNow = LocalizedString.Create("QUORVIK_LINK_MODAL_OK", "LINK");
    private static readonly LocalizedString LinkFinalQuestion = LocalizedString.Create("QUORVIK_LINK_CONFIRM_BODY",
        "The Quorvik is ready. Link the account you have just signed in with there to this game?");

    private Routine? _link;

    /// <summary>
    /// The random value sent with the sign-in, which has to come back with the code. It prevents forged responses.
    /// </summary>
    private string? _accountLinkState;

    /// <summary>Whether popup messages are suppressed because a linked screen is opening.</summary>
    public bool BlockPopups { get; private set; }

    /// <summary>A new link replaces one that is still waiting.</summary>
    public void DidOpenFromDeepLink(string url)
    {
        _link?.Stop();
        _link = StartRoutine(HandleDeepLinkURL(url));
    }

    /// <summary>Links wait until the game has started: the loading screen and safe mode can't open places.</summary>
    public static bool CanProcessDeepLink() =>
        StartupManager.Instance is { IsStartupCompleted: true, SafeMode: false } && SceneManager.Instance.CurrentScene != Scene.LoadingScreen
            && !SceneManager.Instance.ProcessingPendingSceneRecords
        && !PopupManager.Instance.ShowsError;

    /// <param name="fromScene">The screen that the player comes from, for analytics.</param>
    public void PresentLinkModal(Scene fromScene, string fromInfo)
    {
        Analytics.Instance.NavigationButtonPress($"{fromScene}", fromInfo, $"{Scene.AlertViewModal}", "QuorvikLinkModal");
        AlertViewModalModel.Ask(LINK_THE_QUORVIK, LinkQuestion, LinkLater, LinkNow).Then(this, isWanted =>
        {
            if (isWanted) OpenProfilesLink();
        });
    }

    /// <summary>
    /// Starts linking the publisher's account. Its site receives a "state" and returns it after the code:
    /// "vantorial://velka_auth?CODE?STATE".
    /// </summary>
    public void OpenProfilesLink()
    {
        var state = _accountLinkState = Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(16));
        Open(settings => $"{settings.ProfilesLinkUrl}{(settings.ProfilesLinkUrl.Contains('?') ? '&' : '?')}state={state}");
    }

    public void OpenGuildChat() => Open(settings => settings.ConversationGuildUrl);

    public void Open1to1Chat(string? otherGamerId)
    {
        if (!string.IsNullOrEmpty(otherGamerId)) Open(settings => settings.Conversation1to1Url);
    }

    public void OpenFallbackLinks() => VntPlugins.OpenFirstOpenableUrl(GetFallbackUrls());

    private static string[] GetFallbackUrls() =>
        ConfigManager.Data.TheQuorvikSettings is { } settings ? [settings.AndroidAppStoreUrl, settings.AndroidWebUrl] : [];

    private static void Open(Func<Config.TheQuorvikSettings, string> choose)
    {
        if (ConfigManager.Data.TheQuorvikSettings is { } settings) VntPlugins.OpenUrlWithFallbacks(choose(settings), GetFallbackUrls());
    }

    private IEnumerator HandleDeepLinkURL(string url)
    {
        url = Uri.UnescapeDataString(url);
        while (!CanProcessDeepLink()) yield return null;
        var screen = SceneManager.Instance.CurrentSceneModel;
        var isMagic = DebugOptions.ShowDebugOptions && url.StartsWith(Magic, StringComparison.Ordinal);
        if (isMagic) url = $"vantorial://{url[Magic.Length..]}";
        if (url.StartsWith(AccountLink, StringComparison.Ordinal))
        {
            // The code is a secret, so the link is not logged.
            if (url.Split('?') is [_, { Length: > 0 } code, var state] && IsAwaited(state)) AskToLink(code);
            else World.Log.Warning("deeplink: an account link that nobody has asked for is ignored");
        }
        else if (url.Contains(LinkInvitation, StringComparison.Ordinal)) PresentLinkModal(screen.Scene, screen.AnalyticsDetails);
        else if (!AcceptsLinks(screen) || !AcceptsLinks(ModalManager.Instance.PeekScene()?.Model))
            World.Log.Warning($"ignoring deep link url «{url}» because in no-link scene");
        else if (LocationOf(url) is not { } location) World.Log.Warning($"unknown url format: {url}");
        else if (!isMagic && !IsAllowed(url)) World.Log.Warning($"deep-link url not whitelisted or failed gate: {url}");
        else if (NavigationUtil.ModelForSceneLocation(location, screen.Scene, screen.AnalyticsDetails) is not { } model)
            World.Log.Warning($"deeplink: null model for scene location: {location}");
        else if (!model.CanNavigateTo()) World.Log.Info("deeplink: attempt to go to disallowed location; ignoring");
        else
        {
            World.Log.Info($"deeplink: success, pushing {model.Scene} scene");
            yield return PushDeeplinkModel(model);
        }
    }

    private static bool AcceptsLinks(SceneModel? model) => model is null || model.Interruptions.HasFlag(Interruptions.Links);

    /// <returns>A place such as "Store/Gem", or null if the link doesn't contain exactly one.</returns>
    private static string? LocationOf(string url)
    {
        var parts = url.Split(SceneMark);
        if (parts is not [_, var rest] || rest.Trim('/', ' ') is not { Length: > 0 } location) return null;
        // Hero ids can have their awakening after a slash.
        return location.Split('/', StringSplitOptions.RemoveEmptyEntries) is ["HeroDetails", var hero, var level, var awakening]
            ? $"HeroDetails/{hero}/{level}:{awakening}"
            : location;
    }

    /// <summary>A match anywhere in the link counts, so the rules need anchors.</summary>
    private bool IsAllowed(string url)
    {
        var isClosed = false;
        foreach (var entry in ConfigManager.Data.DeepLinkWhitelist ?? [])
        {
            if (!ConfigPattern.Matches(entry.Regex, url)) continue;
            if (UnlockUtils.HandleGate(entry.Gate2, forUnlock: true)) return true;
            World.Log.Info($"deeplink: url '{url}' whitelisted by regex '{entry.Regex}' but failed gates");
            isClosed = true;
        }
        var settings = ConfigManager.Data.Settings;
        if (isClosed) ErrorPopup.ShowAlertOne(settings.DeepLinkUnavailableTitle, settings.DeepLinkUnavailableBody, ErrorPopup.ERROR_POPUP_OK);
        return false;
    }

    private IEnumerator PushDeeplinkModel(SceneModel model)
    {
        BlockPopups = true;
        try
        {
            if (ModalManager.Instance.ModalIsActive) ModalManager.Instance.KillAllModals();
            if (PopupManager.Instance.PopupIsActive) PopupManager.Instance.KillAllPopups();
            NavigationUtil.Open(model);
            while (SceneManager.Instance.ProcessingPendingSceneRecords) yield return null;
        }
        finally { BlockPopups = false; }
    }

    /// <summary>
    /// Valid once. A wrong value doesn't invalidate the state, since a forged link could otherwise cancel the
    /// sign-in.
    /// </summary>
    private bool IsAwaited(string state)
    {
        if (_accountLinkState is not { } awaited || !CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(state), Encoding.UTF8.GetBytes(awaited)))
            return false;
        _accountLinkState = null;
        return true;
    }

    private void AskToLink(string code) => ErrorPopup.ShowAlertTwo(LINK_THE_QUORVIK, LinkFinalQuestion, LinkLater, LinkNow, button =>
    {
        if (button == 1) StartRoutine(LinkAccount(code));
    });

    private IEnumerator LinkAccount(string code)
    {
        var response = ThriftServer.Instance.Send(new VelkaAuthRequest(code));
        yield return response;
        if (response.Payload?.RedirectUrl is { } redirect) URLHelper.OpenURL(redirect);
        SceneManager.Instance.RefreshCurrentScene();
    }
}
