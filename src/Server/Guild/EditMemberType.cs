using QV.Config;
using QV.Protocol.Guild;

namespace QV.Server;

/// <summary>Moves a member one rank up or down, or hands the guild over. The former leader becomes a co-leader.</summary>
public sealed class EditMemberType : Handler<GuildEditMemberTypeRequest, GuildEditMemberTypeResponse>
{
    public override GuildEditMemberTypeResponse Handle(GuildEditMemberTypeRequest request, Player player)
    {
        var (game, settings, guild) = (player.Game, player.Game.Config.GuildSettings, player.RequireOfficersGuild());
        if (!guild.Members.TryGetValue(request.GamerId, out var membership)) throw Refusal.ForPlayer(player, ServerTexts.MemberGone);
        if (membership.MemberType == request.MemberType) return new();
        var former = GuildUtils.DisplayOf(game.Config, membership.MemberType)!.GuildMemberType;
        if (request.GamerId == player.Id || !IsAllowed(guild.TypeOf(player), former, request.MemberType, game.FindCard(request.GamerId)!.Level, game.Config))
            throw Refusal.ForPlayer(player, ServerTexts.GuildRankTooLow);
        guild.SetType(request.GamerId, request.MemberType, game);
        if (request.MemberType == settings.GuildLeaderType) guild.SetType(player.Id, settings.GuildCoLeaderType, game);
        guild.Announce(game, GuildNews.NewRank(request.MemberType), game.FindCard(request.GamerId)!.Display);
        return new();
    }

    private static bool IsAllowed(GuildMemberType yours, GuildMemberType from, GuildMemberType to, int memberLevel, Data config)
    {
        var (settings, ladder) = (config.GuildSettings, GuildUtils.SortedMemberTypes(config));
        if (to == settings.GuildLeaderType) return GuildUtils.MakeLeaderButtonState(settings, yours, memberLevel) == GuildUtils.ButtonState.Show;
        return (ladder.IndexOf(to) - ladder.IndexOf(from)) switch
        {
            -1 => GuildUtils.PromoteButtonState(settings, yours, from, ladder) == GuildUtils.ButtonState.Show,
            1 => GuildUtils.DemoteButtonState(settings, yours, from, ladder) == GuildUtils.ButtonState.Show,
            _ => false,
        };
    }
}
