using System.Collections;
using QV.Protocol;
using Vantorial.Engine;

namespace QV;

/// <summary>Registers this device for push notifications, if the player has opted in.</summary>
public sealed class NotificationManager : SingletonNamedObject<NotificationManager>
{
    public const string PREF_KEY_PUSH_NOTIFICATION = "PushNotificationsEnabled";

    private static readonly Config.LocalizedString Registering =
        Config.LocalizedString.Create("REGISTERING_FOR_NOTIFICATIONS_SPINNER", "Registering For Notifications...");

    private bool _hasRegisteredFromStartup;
    private Routine? _registration;
    private string _token = "";

    public enum RegistrationState
    {
        None = 0,
        CheckPrereq = 1,
        RequestStarted = 2,
        RequestCompleted = 3,
        RegisterStarted = 4,
        RegisterCompleted = 5,
        Unavailable = 6,
    }

    public RegistrationState State { get; private set; }

    /// <summary>Whether registration has completed or is unavailable.</summary>
    public bool IsInitialized => State is RegistrationState.RegisterCompleted or RegistrationState.Unavailable;

    /// <summary>The token with which the server can reach this device. Null until the registration has completed.</summary>
    public string? DeviceToken => State == RegistrationState.RegisterCompleted ? _token : null;

    /// <summary>Called once from the main menu.</summary>
    public void StartupRegisterIfOptIn()
    {
        if (_hasRegisteredFromStartup) return;
        _hasRegisteredFromStartup = true;
        RegisterIfOptIn();
    }

    /// <summary>Cancels a pending registration, since its request was dropped with the old session.</summary>
    public void HandleAppRestart()
    {
        _registration?.Stop();
        State = RegistrationState.None;
        RegisterIfOptIn();
    }

    /// <summary>Starts the registration unless one is in progress. Wait until <see cref="IsInitialized"/>.</summary>
    public void RegisterForRemoteNotifications(bool noSpinner)
    {
        if (State is not (RegistrationState.None or RegistrationState.RegisterCompleted or RegistrationState.Unavailable)) return;
        State = RegistrationState.CheckPrereq;
        _registration = StartRoutine(Register(noSpinner));
    }

    private void RegisterIfOptIn()
    {
        if (World.Service<StoredSettings>().GetInt(PREF_KEY_PUSH_NOTIFICATION, 0) == 1) RegisterForRemoteNotifications(noSpinner: true);
    }

    private IEnumerator Register(bool noSpinner)
    {
        var spinner = noSpinner ? null : ChromeManager.Instance.RequestSpinner(0, Registering!);
        try
        {
            if (World.Service<PushService>().RequestToken() is not { } request)
            {
                State = RegistrationState.Unavailable;
                yield break;
            }
            State = RegistrationState.RequestStarted;
            while (!request.Done) yield return null;
            if (request.Error is not null || request.Result is not { Length: > 0 } token)
            {
                State = RegistrationState.Unavailable;
                yield break;
            }
            _token = token;
            State = RegistrationState.RegisterStarted;
            var response = ThriftServer.Instance.Send(new RegisterDeviceRequest { GoogleRegistrationId = token }, muteError: true);
            yield return response;
            // Without a response the server doesn't know this device, so it can't send notifications.
            State = response.Payload is null ? RegistrationState.Unavailable : RegistrationState.RegisterCompleted;
        }
        finally { ChromeManager.Instance.SpinnerDone(spinner); }
    }
}
