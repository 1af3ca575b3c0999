using QV.Protocol;
using Data = QV.Profile.Player;

namespace QV.Server;

/// <summary>Returns another player's public profile.</summary>
public sealed class FetchProfile : Handler<ProfileFetchRequest, ProfileFetchResponse>
{
    private static readonly string[] Public =
    [
        nameof(Data.Stats), nameof(Data.Bio), nameof(Data.Heroes), nameof(Data.Relics), nameof(Data.Skins), nameof(Data.TeamGroups), nameof(Data.LeaderHeroId),
        nameof(Data.FeaturedHeroes), nameof(Data.GuildBasicInfo), nameof(Data.GuildInfo), nameof(Data.Leaderboards), nameof(Data.HighestCompletedMissionIds),
        nameof(Data.CompletedMissionMoves), nameof(Data.VipInfo),
    ];

    public override ProfileFetchResponse Handle(ProfileFetchRequest request, Player player)
    {
        var other = player.Game.Find(request.GamerId) ?? throw new Refusal("that player is gone");
        var (shown, info) = (new Data(), other.Profile.BasicInfo!);
        shown.BasicInfo = new(info.GamerId, info.Display, player.Game.FindCard(other.Id)!.LastActivity, info.Revision, info.SchemaVersion, "", "", info.IsLinkedToTheQuorvik);
        foreach (var member in Public)
            if (other.Profile.IsSet(member)) shown[member] = other.Profile[member];
        var xp = player.Game.Config.Settings.XpCurrencyId;
        shown.Currencies = other.Currencies.TryGetValue(xp, out var experience) ? new() { [xp] = experience } : [];
        return new(shown);
    }
}
