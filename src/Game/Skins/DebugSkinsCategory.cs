using QV.Protocol.Debug;

namespace QV;

public sealed class DebugSkinsCategory : DebugCategory
{
    public override DebugCategoryOrder Order => DebugCategoryOrder.Skins;

    protected override void SetupLayout()
    {
        AddCategoryButton("Skins");
        AddButton("Unlock All Skins", static () => new UnlockAllSkinsRequest());
        AddButton("Reset Unlocked Skins", static () => new ResetUnlockedSkinsRequest());
    }
}
