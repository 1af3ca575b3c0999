namespace QV;

/// <summary>The default address of the help site, used until the configuration provides one.</summary>
public static class SupportSite
{
    public const string Address = "https://help.vantorial.example";
}
