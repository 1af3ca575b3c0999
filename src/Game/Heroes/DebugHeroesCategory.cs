using QV.Protocol.Debug;

namespace QV;

public sealed class DebugHeroesCategory : DebugCategory
{
    public override DebugCategoryOrder Order => DebugCategoryOrder.HeroesAndGear;

    protected override void SetupLayout()
    {
        AddCategoryButton("Heroes & Gear ⚔");
        AddButton("Give Heroes", static () => new GiveHeroesRequest());
        AddButton("Give Relics", static () => new MaxOutRelicsRequest());
        AddButton("Give Scrolls", static () => new MaxOutScrollsRequest());
        AddButton("Sell Unequipped Heroes", static () => new SellAllUnequippedHeroesRequest());
        AddButton("Max Level All Heroes", static () => new MaxLevelAllOwnedHeroesRequest());
        AddButton("Sell Unequipped Relics", static () => new SellAllUnequippedRelicsRequest());
        AddButton("Max Level All Relics", static () => new MaxLevelAllOwnedRelicsRequest());
        AddButton("Upgrade Hero Inventory Cap", static () => new IncreaseHeroMaxRequest());
        switch (SceneManager.Instance.SceneController)
        {
            case HeroDetailsController hero: AddButton("Capture Hero Snapshot", hero.CaptureSnapshot); break;
            case CatalystDetailsController catalyst: AddButton("Capture Catalyst Snapshot", catalyst.CaptureSnapshot); break;
        }
    }
}
