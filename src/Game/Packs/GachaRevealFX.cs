using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>Tells the state machine beside it what an effect reveals, in the variables "rarity", "affinity" and "highlight".</summary>
public class GachaRevealFX : Component
{
    private Machine? _machine;

    /// <summary>Makes the effect of a reward from a pack.</summary>
    public static void Make(ObjectTemplate effect, SceneObject parent, GachaPrize prize)
    {
        foreach (var receiver in effect.Make(parent).Components.OfType<GachaRevealFX>()) receiver.Setup(prize);
    }

    public void Setup(GachaPrize prize)
    {
        if (!_machine.IsAlive()) return;
        Describe(prize, _machine);
        _machine.Enabled = true;
    }

    protected virtual void Describe(GachaPrize prize, Machine machine)
    {
        machine.Set("rarity", RarityOf(prize.Reward));
        machine.Set("affinity", $"{prize.Hero?.AffinityId ?? AffinityID.Light}");
        machine.Set("highlight", prize.IsBest);
    }

    /// <summary>Holds the machine back until it knows the reward, since its first state may already depend on it.</summary>
    protected override void OnCreated()
    {
        _machine = Get<Machine>();
        if (_machine.IsAlive()) _machine.Enabled = false;
    }

    /// <summary>Effects that are not shown by a pack start without a reward.</summary>
    protected override void OnFirstFrame()
    {
        if (_machine.IsAlive()) _machine.Enabled = true;
    }

    private static int RarityOf(Reward reward) => reward.Type switch
    {
        LootItemType.Hero => ConfigManager.Data.Heroes.GetValueOrDefault(reward.Id)?.RarityId,
        LootItemType.Relic => ConfigManager.Data.Relics.GetValueOrDefault(reward.Id)?.RarityId,
        LootItemType.Catalyst => ConfigManager.Data.Catalysts.GetValueOrDefault(reward.Id)?.RarityId,
        LootItemType.Skin => ConfigManager.Data.Skins.GetValueOrDefault(reward.Id)?.GradeId,
        _ => null,
    } ?? 1;
}
