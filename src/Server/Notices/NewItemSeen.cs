using QV.Config;
using QV.Protocol;

namespace QV.Server;

public sealed class NewItemSeen : Handler<NewItemSeenRequest, NewItemSeenResponse>
{
    public override NewItemSeenResponse Handle(NewItemSeenRequest request, Player player)
    {
        foreach (var (kind, seen) in request.NewItemsSeen)
        {
            var newIds = kind switch
            {
                LootItemType.Hero => player.Profile.NewHeroes,
                LootItemType.Skin => player.Profile.NewSkins,
                _ => null,
            };
            newIds?.ExceptWith(seen.NewItemIds);
        }
        return new();
    }
}
