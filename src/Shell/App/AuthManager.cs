using System.Collections;
using QV.Protocol.Auth;
using QV.Protocol.Debug;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Manages the identity of this device on the server and the platform accounts linked to the player. It builds the
/// authentication requests; the transport sends them and starts a session from each response.
/// </summary>
public sealed class AuthManager : Singleton<AuthManager>
{
    private const string GameId = "VANTORIAL", GrantType = "dat";

    private readonly LinkedAccountRegistry _linkedAccountRegistry = new();

    /// <summary>Whether this run found no stored token on the device.</summary>
    public bool IsFreshInstall { get; private set; }

    public DeviceAuthToken DeviceAuthToken { get; } = new();

    /// <summary>Wait for the value before reading it: the server doesn't send the list with every sign-in.</summary>
    public RefreshableValue<LinkedAccountRegistry> LinkedAccounts { get; }

    public ThriftServer.Request<AuthResponse>? InitialAuthRequest { get; private set; }

    /// <summary>The response to the last attempt to link an account. Null if no request was sent.</summary>
    public ThriftServer.ResponseWithErrors<AuthResponse>? AccountLinkResponse { get; private set; }

    public ThriftServer.ResponseWithErrors<AuthResponse>? AccountUnlinkResponse { get; private set; }

    private static string? PlatformToken => QKGooglePlay.Instance.GoogleAuthToken;

    public AuthManager() => LinkedAccounts = new(FetchUpdateLinkedAccounts, () => _linkedAccountRegistry);

    /// <summary>Makes sure that the device has a token.</summary>
    public void InitializeDAT()
    {
        if (DeviceAuthToken.CachedDAT is null)
        {
            IsFreshInstall = true;
            DeviceAuthToken.GenerateDAT();
        }
        DeviceAuthToken.PersistPendingAuthToken();
        World.Log.Info($"[app transfer] fresh install: {IsFreshInstall}, device code: {DeviceAuthToken.GetSHA1()}");
    }

    // --- Signing in

    /// <summary>On a new device, the platform account may identify an existing player.</summary>
    public IEnumerator GenerateInitialAuthRequest()
    {
        if (DeviceAuthToken.CachedDAT is null) InitializeDAT();
        if (IsFreshInstall) Analytics.Instance.FreshInstall();
        if (IsFreshInstall && IsSupported(LinkedAccountType.GooglePlay)) yield return QKGooglePlay.Instance.SignIn();
        InitialAuthRequest = CreateInitialAuthRequest(DeviceAuthToken.CachedDAT);
    }

    /// <summary>Stores a token that was generated for this sign-in once the sign-in has succeeded.</summary>
    public void MonitorInitialAuthResponse(ThriftServer.Response<AuthResponse> response)
    {
        if (DeviceAuthToken.HasPendingToken) response.ResponseFinishedEvent += (_, _) => DeviceAuthToken.PersistPendingAuthToken();
    }

    public IEnumerator PerformPostAuthUpdate()
    {
        var platform = QKGooglePlay.Instance;
        if (IsSupported(LinkedAccountType.GooglePlay) && platform is { ShouldAutoSignIn: true, IsSignedIn: false }) yield return platform.SignIn();
    }

    public static ThriftServer.Request<AuthResponse> CreateDATAuthRequest(string? token) => Authing(CreateAuthRequest(token));

    /// <summary>
    /// A platform account takes precedence over the device token: the request signs in the player linked to that
    /// account.
    /// </summary>
    public ThriftServer.Request<AuthResponse> CreateInitialAuthRequest(string? token)
    {
        if (!string.IsNullOrEmpty(PlatformToken))
            return Authing(new GoogleSignInLinkRequest(PlatformToken, true, CreateAuthRequest(token)));
        World.Log.Info("[app transfer] Defaulting to DAT-only auth.");
        return CreateDATAuthRequest(token);
    }

    public static DeviceInfo CreateDeviceInfo()
    {
        var device = World.Current.Service<Device>();
        return new(device.Model.Replace("\"", "\\\""), device.Processor, device.Graphics, (int)(device.MemoryTotal >> 20));
    }

    // --- Linked accounts

    public static bool IsSupported(LinkedAccountType type) => type == LinkedAccountType.GooglePlay && QKGooglePlay.IsGooglePlayServicesAvailable();

    /// <summary>
    /// Takes the account list from the response, or marks the current list as stale if the response has none.
    /// </summary>
    public void SessionDidRefresh(AuthResponse answer)
    {
        World.Log.Info("SessionDidRefresh");
        if (answer.LinkedAccounts is { } accounts) RefreshLinkedAccountsAll(accounts);
        else LinkedAccounts.ValueNeedsRefresh();
    }

    /// <param name="force">Whether to link the account even if that switches this device to another player.</param>
    public IEnumerator LinkGooglePlay(bool force)
    {
        AccountLinkResponse = null;
        if (string.IsNullOrEmpty(PlatformToken) || DeviceAuthToken.CachedDAT is not { } token) yield break;
        AccountLinkResponse = ThriftServer.Instance.QueueRequestWithErrors(
            Authing(new GooglePlayLinkRequest(PlatformToken, force, CreateAuthRequest(token))));
        yield return AccountLinkResponse;
    }

    public IEnumerator UnlinkAccount(bool force, LinkedAccountType type)
    {
        AccountUnlinkResponse = null;
        if (_linkedAccountRegistry.LinkedAccountWithType(type) is not { } account || DeviceAuthToken.CachedDAT is not { } token) yield break;
        AccountUnlinkResponse = ThriftServer.Instance.QueueRequestWithErrors(
            Authing(new UnlinkRequest(account.ExternalId, type, force, CreateAuthRequest(token))));
        yield return AccountUnlinkResponse;
        World.Log.Info($"UnlinkAccount {type} completed");
    }

    /// <summary>Removes the account from this device, so that the next sign-in creates a new player.</summary>
    /// <param name="ended">Called with whether it succeeded.</param>
    public IEnumerator DebugResetAccount(Action<bool> ended)
    {
        var response = DeviceAuthToken.CachedDAT is not { } token ? null : ThriftServer.Instance.QueueRequest(
            ThriftServer.Request.For(new ResetAccountRequest(token, GameId, GrantType)) with { SkipBearerVersionHeaders = true, MuteError = true });
        if (response is not null) yield return response;
        if (response?.Payload is not null) _linkedAccountRegistry.RemoveLinkedAccountsAll();
        ended(response?.Payload is not null);
    }

    /// <summary>A response without a list counts as an empty list.</summary>
    private IEnumerator FetchUpdateLinkedAccounts()
    {
        var response = ThriftServer.Instance.SendWithErrors(new LinkedAccountsRequest());
        yield return response;
        if (response.Error is { } error) World.Log.Error($"Error {error.ErrorReason}-{error.ErrorDetails}: LinkedAccounts");
        else RefreshLinkedAccountsAll(response.Payload?.LinkedAccounts ?? []);
    }

    private void RefreshLinkedAccountsAll(List<LinkedAccount> accounts)
    {
        _linkedAccountRegistry.RemoveLinkedAccountsAll();
        foreach (var account in accounts) _linkedAccountRegistry.UpdateLinkedAccount(account);
        LinkedAccounts.ValueDidRefresh();
    }

    private static ThriftServer.Request<AuthResponse> Authing(Wire.IRequest<AuthResponse> payload) => ThriftServer.Request.For(payload) with { Authing = true };

    /// <summary>Writing the request throws if the token is missing.</summary>
    private static AuthRequest CreateAuthRequest(string? token) => new(token!, GameId, GrantType, CreateDeviceInfo());
}
