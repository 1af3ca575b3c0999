using QV.Config;
using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Removes items of some kinds, all or only the named ones. Currencies return to their first amount.</summary>
public sealed class ResetCurrencies : Handler<ResetCurrenciesRequest, ResetCurrenciesResponse>
{
    public override ResetCurrenciesResponse Handle(ResetCurrenciesRequest request, Player player)
    {
        foreach (var type in request.LootItemTypes)
        {
            var ids = request.ItemIds?.GetValueOrDefault(type);
            switch (type)
            {
                case LootItemType.Currency:
                    foreach (var id in player.Currencies.Keys.Where(IsMeant).ToList()) player.ResetBalance(id);
                    break;
                case LootItemType.Relic:
                    foreach (var relic in player.Relics.Values.Where(relic => IsMeant(relic.ConfigRelicId)).ToList()) player.RemoveRelic(relic.RelicId);
                    break;
                case LootItemType.Catalyst: Clear(player.Profile.Catalysts); break;
                case LootItemType.Scroll: Clear(player.Profile.Scrolls); break;
                case LootItemType.Gift: Clear(player.Gifts); break;
                default: throw new Refusal($"items of the kind {type} can't be reset");
            }

            bool IsMeant(string id) => ids?.Contains(id) != false;

            void Clear(OrderedMap<string, long>? stock)
            {
                foreach (var id in stock?.Keys.Where(IsMeant).ToList() ?? []) stock!.Remove(id);
            }
        }
        return new();
    }
}
