namespace QV;

/// <summary>Who plays, and the credential that proves it. Only the server decides when it is over.</summary>
public sealed class Session(string sessionToken, string gamerId, double expires)
{
    public string SessionToken => sessionToken;
    public string GamerId => gamerId;

    /// <summary>Unix milliseconds; kept for people who look.</summary>
    public double Expires => expires;

    public bool HasExpired => false;
}
