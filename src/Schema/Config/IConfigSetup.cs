namespace QV.Config;

/// <summary>
/// A record that resolves its references after loading: ids are replaced by records, and derived members are
/// calculated. It runs again after changes of the player's test buckets, so it must reset the derived members first.
/// </summary>
public interface IConfigSetup
{
    void Setup(Data data);
}
