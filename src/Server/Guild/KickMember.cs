using QV.Protocol.Guild;

namespace QV.Server;

public sealed class KickMember : Handler<GuildKickMemberRequest, GuildKickMemberResponse>
{
    public override GuildKickMemberResponse Handle(GuildKickMemberRequest request, Player player)
    {
        var (game, settings, guild) = (player.Game, player.Game.Config.GuildSettings, player.RequireOfficersGuild());
        if (!guild.Members.TryGetValue(request.GamerId, out var membership)) return new();
        if (request.GamerId == player.Id || GuildUtils.KickButtonState(settings, guild.TypeOf(player), membership.MemberType) != GuildUtils.ButtonState.Show)
            throw Refusal.ForPlayer(player, ServerTexts.GuildRankTooLow);
        var body = PlayerTexts.Check(request.CustomMessageBody ?? "", 0, settings.KickMessageMaxLength, player);
        var member = game.Find(request.GamerId)!;
        guild.Remove(member);
        Inform(member, guild, player, request.PresetMessageId ?? "", body);
        guild.Announce(game, GuildNews.Removed, member.Name);
        return new();
    }

    /// <param name="body">The leader's own text. If empty, the preset message is sent.</param>
    private static void Inform(Player member, Guild guild, Player leader, string presetId, string body)
    {
        var config = member.Game.Config;
        if (config.GuildSettings.KickPresetMessages?.Contains(presetId) != true || config.PresetMessages?.GetValueOrDefault(presetId) is not { } preset)
            member.SendAnswer(LetterIds.GuildKicked, LetterIds.GuildKickedNote, guild, leader, body);
        else member.SendLetter(LetterIds.GuildDismissal, preset.Title, body.Length > 0 ? body : member.Translate(preset.Body)
            .Replace("{GuildName}", guild.Info.Display, StringComparison.Ordinal));
    }
}
