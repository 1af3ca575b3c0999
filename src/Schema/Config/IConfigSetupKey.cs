namespace QV.Config;

/// <summary>The same for a record that takes the key of its table for its id.</summary>
public interface IConfigSetupKey
{
    void Setup(Data data, string key);
}
