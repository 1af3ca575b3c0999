using QV.Profile;
using QV.Protocol.Guild;

namespace QV.Server;

public sealed class CreateGuild : Handler<GuildCreateRequest, GuildCreateResponse>
{
    public override GuildCreateResponse Handle(GuildCreateRequest request, Player player)
    {
        var (game, settings) = (player.Game, player.Game.Config.GuildSettings);
        if (player.FindGuild() is not null) throw Refusal.ForPlayer(player, ServerTexts.InOtherGuild);
        if (!player.Profile.UnlockedCreateGuild) throw Refusal.ForPlayer(player, ServerTexts.RankTooLow);
        var info = new GuildInfo(Guid.NewGuid().ToString("N"), game.Time, request.Display, request.DisplayTag, request.Description, request.JoinType, 0,
            request.LocationId, request.GuildEmblemId, settings.DefaultFrameAssetId, [], [])
        {
            Announcement = request.Announcement ?? "",
        };
        GuildForm.Check(info, former: null, player);
        player.CheckJoinLimit(info.GuildId);
        if (settings.GuildCreateCurrencyCost > 0) player.Charge(settings.GuildCreateCurrencyId!, settings.GuildCreateCurrencyCost);
        Membership.Create(player, info).Announce(game, GuildNews.Founded, player.Name);
        return new();
    }
}
