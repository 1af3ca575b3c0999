using QV.Config;
using QV.Profile;
using QV.Protocol;
using Data = QV.Profile.Player;

namespace QV.Server;

/// <summary>Returns another player's public profile.</summary>
public sealed class FetchProfile : Handler<ProfileFetchRequest, ProfileFetchResponse>, IQuery
{
    private static readonly string[] Public =
    [
        nameof(Data.Bio), nameof(Data.Heroes), nameof(Data.Relics), nameof(Data.Scrolls), nameof(Data.Skins), nameof(Data.TeamGroups),
        nameof(Data.LeaderHeroId),
        nameof(Data.GuildBasicInfo), nameof(Data.GuildInfo), nameof(Data.GuildWarDefenderTeamInfo),
        nameof(Data.HighestCompletedMissionIds),
        nameof(Data.CompletedMissionMoves),
    ];

    public override ProfileFetchResponse Handle(ProfileFetchRequest request, Player player)
    {
        var game = player.Game;
        var walkOn = game.WalkOns.FindModel(request.GamerId);
        var other = game.WalkOns.FindPlayer(request.GamerId) ?? throw Refusal.ForPlayer(player, ServerTexts.PlayerGone);
        var (shown, profile, info) = (new Data(), other.Profile, other.Profile.BasicInfo!);
        shown.BasicInfo = new(info.GamerId, info.Display, other.Card.LastActivity, info.Revision, info.SchemaVersion, "", "", info.IsLinkedToTheQuorvik);
        if (info.Created is { } created) shown.BasicInfo.Created = created;
        foreach (var member in Public)
            if (profile.IsSet(member)) shown[member] = profile[member];
        // Which terms players have accepted, and until when they have paid, is their own business.
        if (profile.Stats is { } stats)
            shown.Stats = new(stats.Level, stats.MaxFriends, stats.MaxHeroes, stats.MaxRelicsPerTeam, stats.MaxScrollsPerTeam, stats.GiftsSent,
                stats.ConsecutiveDaysOnline, stats.VipLevel);
        if (profile.VipInfo is { } vip) shown.VipInfo = new(vip.Active, displayLapsed: false, displayActivate: false);
        if (profile.FeaturedHeroes is { } featured) shown.FeaturedHeroes = Player.Slots(featured, featured.Count, other.Heroes.ContainsKey);
        // What bots say about themselves and their guild is translated.
        if (game.IsBot(other.Id) && profile.Bio is { } bio)
            shown.Bio = new(bio.LocationId, player.Translate(LocalizedString.CreateString(bio.DescriptionDisplay)), bio.InvitationType);
        if (other.FindGuild() is { } guild)
        {
            shown.GuildInfo = player.Show(guild).CopySelf();
            shown.GuildInfo.GuildLeaderboards = player.FindStandingsOf(guild);
        }
        if (walkOn is { } model)
        {
            shown.BasicInfo.GamerId = request.GamerId;
            shown.BasicInfo.Display = model.Name;
            shown.GuildBasicInfo = null;
            shown.GuildInfo = null;
            if (shown.Bio is { } shared) shown.Bio = new(shared.LocationId, "", InvitationType.Block);
        }
        shown.Leaderboards = player.FindStandingsOf(request.GamerId);
        var xp = game.Config.Settings.XpCurrencyId;
        shown.Currencies = other.Currencies.TryGetValue(xp, out var experience) ? new() { [xp] = experience } : [];
        return new(shown);
    }
}
