using Vantorial.Engine;

namespace QV;

/// <summary>Also tells the group of the loot box that the reward comes from, in the variable "lootBoxGroup". It is empty for other packs.</summary>
public sealed class GachaRevealModernFX : GachaRevealFX
{
    protected override void Describe(GachaPrize prize, Machine machine)
    {
        base.Describe(prize, machine);
        machine.Set("lootBoxGroup", prize.Group?.LootBoxGroupId ?? "");
    }
}
