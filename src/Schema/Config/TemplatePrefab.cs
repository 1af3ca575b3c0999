namespace QV.Config;

public partial class TemplatePrefab : IConfigSetupKey
{
    public void Setup(Data data, string key) => TemplatePrefabId = key;
}
