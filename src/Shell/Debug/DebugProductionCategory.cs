namespace QV;

public sealed class DebugProductionCategory : DebugCategory
{
    public override DebugCategoryOrder Order => DebugCategoryOrder.Production;

    protected override void SetupLayout()
    {
        AddCategoryButton("Production 🌎");
        AddButton("Set Server Environment", static () => Leave(new DebugServerEnvironmentModel()));
    }
}
