namespace QV;

/// <summary>
/// The platform's sign-in service. A platform that has one registers it:
/// <c>world.Provide&lt;PlatformAccount&gt;(…)</c>.
/// </summary>
public class PlatformAccount
{
    public virtual bool IsAvailable => false;
    public virtual bool IsSignedIn => false;

    /// <summary>Whether to sign the player in without asking.</summary>
    public virtual bool ShouldAutoSignIn => false;

    /// <summary>Each method calls back once, with a token for the game server or an empty string.</summary>
    public virtual void SignIn(Action<string> done) => done("");

    public virtual void SignOut(Action<string> done) => done("");

    public virtual void SignInForToken(Action<string> done) => done("");

    /// <summary>Whether the game was installed from the platform's store and can be rated there.</summary>
    public virtual bool TakesRatings => false;
}
