namespace QV;

/// <summary>The default address of the help site, used until the configuration provides one.</summary>
public static class SupportSite
{
    public const string Address = "https://help.vantorial.example";
    public const string AccountRecovery = Address + "/hc/en-us/articles/Account-Recovery";
}
