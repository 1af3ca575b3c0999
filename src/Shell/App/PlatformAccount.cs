namespace QV;

/// <summary>The sign-in of the platform, if it has one: <c>world.Provide&lt;PlatformAccount&gt;(…)</c>.</summary>
public class PlatformAccount
{
    public virtual bool IsAvailable => false;
    public virtual bool IsSignedIn => false;

    /// <summary>The player is to be signed in without being asked.</summary>
    public virtual bool ShouldAutoSignIn => false;

    /// <summary>Each calls back once, with a token for the game server or with nothing.</summary>
    public virtual void SignIn(Action<string> done) => done("");

    public virtual void SignOut(Action<string> done) => done("");

    public virtual void SignInForToken(Action<string> done) => done("");

    /// <summary>The game came from its shop, and can be rated there.</summary>
    public virtual bool TakesRatings => false;
}
