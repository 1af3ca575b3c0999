namespace QV;

public sealed class DebugQuickSetUpCategory : DebugCategory
{
    public override DebugCategoryOrder Order => DebugCategoryOrder.QuickSetUp;

    protected override void SetupLayout() => AddCategoryActionButton("Quick Set Up 🧙", () => Screen.StartRoutine(QuickSetUp.Run()));
}
