namespace QV;

public sealed class DebugTimeTravelCategory : DebugCategory
{
    public override DebugCategoryOrder Order => DebugCategoryOrder.TimeTravel;

    protected override void SetupLayout() => AddCategoryActionButton("Time TRAVEL 🕰", static () => Leave(new DebugTimeTravelModel()));
}
