using QV.Config;
using QV.Profile;
using QV.Protocol;

namespace QV.Server;

/// <summary>Pays the dust of duplicate skins and surplus skin shards.</summary>
public sealed class ClaimAutoDust : Handler<AutoDustClaimRequest, AutoDustClaimResponse>
{
    public override AutoDustClaimResponse Handle(AutoDustClaimRequest request, Player player)
    {
        var (config, notes, results) = (player.Game.Config, player.Notes, new List<AutoDustClaimResult>());
        // Skins that the release lacks wait for one that has them again.
        foreach (var id in notes.DuplicateSkins.ToArray())
            if (config.Skins.TryGetValue(id, out var skin) && notes.DuplicateSkins.Remove(id)) Pay(id, LootItemType.Skin, 1, skin, skin.DustAmount);
        foreach (var (id, amount) in notes.SurplusShards.ToArray())
            if (config.Catalysts.GetValueOrDefault(id)?.SkinId is { } skinId && config.Skins.TryGetValue(skinId, out var skin)
                && notes.SurplusShards.Remove(id))
                Pay(id, LootItemType.Catalyst, amount, skin, skin.ShardDustAmount * amount);
        if (player.Profile.HasAutoDustToShow) player.Profile.HasAutoDustToShow = false;
        return new(results);

        void Pay(string id, LootItemType type, long amount, Config.Skin skin, long dust)
        {
            if (player.Grant(new Reward(skin.DustCurrencyId, LootItemType.Currency, dust)) is null) return;
            results.Add(new(id, type, amount, [LootItemType.Currency], [skin.DustCurrencyId], [dust]));
        }
    }
}
