namespace QV;

/// <summary>Where players find help while no configuration says so.</summary>
public static class SupportSite
{
    public const string Address = "https://help.vantorial.example";
    public const string AccountRecovery = Address + "/hc/en-us/articles/Account-Recovery";
}
