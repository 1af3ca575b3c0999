namespace QV.Config;

/// <summary>Like <see cref="IConfigSetup"/>, for records that use their table key as their id.</summary>
public interface IConfigSetupKey
{
    void Setup(Data data, string key);
}
