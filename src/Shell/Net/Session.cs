namespace QV;

/// <summary>The signed-in player and the session token. Only the server decides when a session expires.</summary>
public sealed class Session(string sessionToken, string gamerId, double expires)
{
    public string SessionToken => sessionToken;
    public string GamerId => gamerId;

    /// <summary>In Unix milliseconds. Only for display.</summary>
    public double Expires => expires;

    public bool HasExpired => false;
}
