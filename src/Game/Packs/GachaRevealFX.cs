using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>Tells the state machine beside it what an effect reveals, in the variables "rarity", "affinity" and "highlight".</summary>
public class GachaRevealFX : Component, IUpdate
{
    private GachaPrize? _prize;

    /// <summary>Makes the effect of a reward from a pack.</summary>
    /// <returns>Null if the effect has no component of this type.</returns>
    public static GachaRevealFX? Make(ObjectTemplate effect, SceneObject parent, GachaPrize prize)
    {
        if (!effect.Make(parent).TryGet<GachaRevealFX>(out var receiver)) return null;
        receiver.Setup(prize);
        return receiver;
    }

    public void Setup(GachaPrize prize)
    {
        _prize = prize;
        if (IsRunning) Update();
    }

    /// <summary>Starts the machine, also if no pack shows the effect.</summary>
    public virtual void Update()
    {
        if (!Object.TryGet<Machine>(out var machine) || machine.Enabled) return;
        if (_prize is not null) Describe(_prize, machine);
        machine.Enabled = true;
    }

    protected virtual void Describe(GachaPrize prize, Machine machine)
    {
        machine.Set("rarity", RarityOf(prize.Reward));
        machine.Set("affinity", $"{prize.Hero?.AffinityId ?? AffinityID.Light}");
        machine.Set("highlight", prize.IsBest);
    }

    // The machine's first state may already depend on the reward, and each activation resets its variables.
    protected override void OnEnabled() => Hold();
    protected override void OnDisabled() => Hold();

    private void Hold()
    {
        if (Object.TryGet<Machine>(out var machine)) machine.Enabled = false;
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
