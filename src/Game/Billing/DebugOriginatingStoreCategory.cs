namespace QV;

public sealed class DebugOriginatingStoreCategory : DebugCategory
{
    public override DebugCategoryOrder Order => DebugCategoryOrder.OriginatingStore;

    protected override void SetupLayout()
    {
        AddCategoryButton("Originating Store");
        AddToggleButton("Debug Originating Store", OriginatingStoreUtil.IsUsingDebugOriginatingStore(), OriginatingStoreUtil.SetUseDebugOriginatingStore);
        // All copies of the game come from the same store.
        AddDropDownSelect([OriginatingStoreUtil.GetAnalyticsOriginatingStore()], initialIndex: 0,
            name => Screen.World.Log.Info($"Selected OriginatingStore {name}"));
    }
}
