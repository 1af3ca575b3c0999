using System.Collections;
using QV.Profile;
using QV.Protocol;

namespace QV;

/// <summary>Opens the player's crates and shows their contents, but not during a battle or its results.</summary>
public sealed class AutomaticCrates : AutomaticModal
{
    private bool _isOpening;

    public override ModalOrder Order => ModalOrder.Crates;
    public override ModalMoment Moments => ModalMoment.BeforeScreen | ModalMoment.Dismissed;

    public override bool IsDue(SceneModel screen, IReadOnlyList<SceneRecord> modals) =>
        !_isOpening && ProfileManager.Player!.Crates?.Values.Any(static count => count > 0) == true
        && AllowsRewards(screen);

    /// <summary>The contents are not known yet, so their modals follow later.</summary>
    public override IEnumerable<SceneModel> Create(SceneModel screen)
    {
        SceneManager.Instance.StartRoutine(Show(screen, static () => { }));
        return [];
    }

    public override IEnumerator Show(SceneModel screen, Action shown)
    {
        _isOpening = true;
        try
        {
            var redeem = ThriftServer.Instance.Send(new CrateRedeemRequest());
            yield return redeem;
            foreach (var result in redeem.Payload?.Results ?? [])
            {
                Analytics.Instance.CrateRedeem(result.CrateId);
                if (!ConfigManager.Data.Crates.TryGetValue(result.CrateId, out var crate)) continue;
                var rewards = result.LootItemIds.Select((id, place) => new Reward(id, result.LootItemTypes[place], result.LootItemAmounts[place]));
                yield return SceneManager.Instance.YieldUntilModalDone(new HorizontalRewardsModel($"{crate.Display}", $"{crate.RedeemMessage}", $"{LocalizedButtonStrings.OK_UPPERCASE}", rewards) { Effect = crate.RedeemFXAsset });
                shown();
            }
        }
        finally { _isOpening = false; }
    }
}
