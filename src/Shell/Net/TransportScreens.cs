using Vantorial.Engine;

namespace QV;

/// <summary>
/// The transport's interface to the spinner, popups and screens. The chrome registers its implementation with
/// <c>World.Provide</c>. Until then nothing is shown, and requests that need the player's decision wait.
/// </summary>
public class TransportScreens
{
    public static TransportScreens Current => World.Current.Service<TransportScreens>();

    /// <returns>A token for ending it, or null if nothing can show it yet.</returns>
    public virtual object? RequestSpinner(float afterDelay, string text) => null;

    public virtual void SpinnerDone(object? token) { }

    /// <summary>Called after a response has changed the profile.</summary>
    public virtual void RefreshProfileViews() { }

    /// <summary>Called after a new configuration, when all managers have been notified.</summary>
    public virtual void ConfigChanged() { }

    /// <summary>Closes everything, clears the queue and restarts at the loading screen.</summary>
    public virtual void RestartApp(string text) { }

    /// <summary>
    /// Shows a popup with "Retry", and optionally "Contact support". It closes before it calls back.
    /// </summary>
    /// <returns>A function that tells whether the popup is still open, since others may close it.</returns>
    public virtual Func<bool> NetworkRecoverable(bool showCustomerSupportButton, string title, string message, string analyticsDetails, Action callback) =>
        static () => true;

    /// <summary>Reports a failed first sign-in, with a choice of retry or support.</summary>
    public virtual void AuthErrorRetry(Action callback) { }

    /// <summary>Shows "Server Error". Its button restarts the game.</summary>
    public virtual void UnknownError(string? details) { }

    /// <summary>Tells the player that the server has refused a request. The game goes on.</summary>
    /// <param name="reason">Null if the server has sent none for players.</param>
    public virtual void Refused(string? reason) { }

    /// <summary>Shows "Logged Out". Its button restarts the game and signs this device in again.</summary>
    public virtual void MultiDevicePopup() { }

    /// <summary>
    /// Shows a popup with the server's texts. The first two buttons are used, with the actions that their callbacks
    /// name.
    /// </summary>
    public virtual void ServerPopup(Protocol.ErrorPopup popup) { }

    /// <summary>Tells the player that this version is no longer supported. Can't be closed.</summary>
    public virtual void ForceUpgrade(Protocol.ForcedUpgrade notice) { }

    public virtual void PopPopup() { }
}
