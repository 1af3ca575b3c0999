using Vantorial.Engine;

namespace QV;

/// <summary>
/// What the transport asks of spinner, popups and screens. The chrome puts its own in place with
/// <c>World.Provide</c>; until then nothing shows, and whatever waits for the player waits.
/// </summary>
public class TransportScreens
{
    public static TransportScreens Current => World.Current.Service<TransportScreens>();

    /// <returns>The token that ends it, or null while there is nothing that could show it.</returns>
    public virtual object? RequestSpinner(float afterDelay, string text) => null;

    public virtual void SpinnerDone(object? token) { }

    /// <summary>After an answer that has changed the profile.</summary>
    public virtual void RefreshProfileViews() { }

    /// <summary>After a new configuration, when all managers have heard of it.</summary>
    public virtual void ConfigChanged() { }

    /// <summary>Closes everything, drops the queue, and begins again at the loading screen.</summary>
    public virtual void RestartApp(string text) { }

    /// <summary>"Retry", and also "Contact support" if asked for. It closes before it calls back.</summary>
    /// <returns>Whether it is still there: anything may close it.</returns>
    public virtual Func<bool> NetworkRecoverable(bool showCustomerSupportButton, string title, string message, string analyticsDetails, Action callback) =>
        static () => true;

    /// <summary>The first sign-in has failed: retry or support.</summary>
    public virtual void AuthErrorRetry(Action callback) { }

    /// <summary>"Server Error"; its button restarts the game.</summary>
    public virtual void UnknownError(string? details) { }

    /// <summary>"Logged Out"; its button restarts the game and signs this device in again.</summary>
    public virtual void MultiDevicePopup() { }

    /// <summary>A popup as the server words it: the first two buttons, each doing what its callback says.</summary>
    public virtual void ServerPopup(Protocol.ErrorPopup popup) { }

    /// <summary>The server has no use for this version of the game any more. It stays.</summary>
    public virtual void ForceUpgrade(Protocol.ForcedUpgrade notice) { }

    public virtual void PopPopup() { }
}
