using QV.Config;
using QV.Profile;
using QV.Protocol;

namespace QV.Server;

/// <summary>Pays the reward for the first visit to a social link.</summary>
public sealed class ClaimSocialLink : Handler<ClaimSocialLinkRequest, ClaimSocialLinkResponse>
{
    public override ClaimSocialLinkResponse Handle(ClaimSocialLinkRequest request, Player player)
    {
        if (player.Game.Config.SocialLinks.TryGetValue(request.SocialLinkId, out var link)
            && (player.Profile.ClaimedSocialLinks ??= []).TryAdd(link.SocialLinkId, true)
            && link is { CurrencyAmount: > 0, CurrencyId.Length: > 0 })
            player.Grant(new Reward(link.CurrencyId, LootItemType.Currency, link.CurrencyAmount));
        return new();
    }
}
