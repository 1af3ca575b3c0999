namespace QV.Config;

/// <summary>
/// A record that links itself into its configuration: ids become records, derived members are filled. It runs again on
/// the same root after each change of the player's test buckets, so it begins with empty derived members every time.
/// </summary>
public interface IConfigSetup
{
    void Setup(Data data);
}
