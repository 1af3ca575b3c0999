using QV.Profile;
using QV.Protocol.GuildWar;
using Vantorial.Engine;

namespace QV;

// Tests for developers, who can't wait until others fight.
public sealed partial class GuildWarMatchDetails
{
    /// <summary>The shortest time between two kills.</summary>
    private const double TestUpdateNextSeconds = 5;

    private GuildWarMatch.Side? _testUpdateSide;
    private double _testUpdateNext;

    /// <summary>Ignores the server's responses until the test is stopped. Instead, they kill the heroes of this side, one every few seconds.</summary>
    public void StartTestUpdate(GuildWarMatch.Side side)
    {
        // Without tags, the server sends all players again, so that the first response after the test undoes the kills.
        (_testUpdateSide, PollTags) = (side, null);
    }

    public void StopTestUpdate() => _testUpdateSide = null;

    /// <summary>Changes copies of all players, one value after the other, and logs the revisions. Reports a change that leads to an earlier revision.</summary>
    public void TestRevisionHash()
    {
        Action<GuildWarPlayerInfo>[] changes =
        [
            static player => player.WavesCleared++,
            static player => player.RemainingAttacks++,
            static player => player.HeroesKilled.Add(true),
            static player => player.Attacker = player.SocialBasicInfo,
        ];
        var copy = new GuildWarMatchDetails(GuildWarMatchId, GuildWarActivity)
        {
            OurPlayers = OurPlayers.ConvertAll(Copy), TheirPlayers = TheirPlayers.ConvertAll(Copy),
        };
        copy.UpdateRevision();
        var (log, revisions) = (World.Current.Log, new HashSet<int> { copy.RevisionHash });
        foreach (var player in copy.OurPlayers.Concat(copy.TheirPlayers))
        {
            foreach (var change in changes)
            {
                change(player);
                copy.UpdateRevision();
                if (!revisions.Add(copy.RevisionHash)) log.Error($"Hash conflict!! {copy.RevisionHash}");
            }
        }
        log.Info($"Revisions: {string.Join(", ", revisions)}");

        static GuildWarPlayerInfo Copy(GuildWarPlayerInfo player) =>
            new(player.SocialBasicInfo, player.Heroes, [.. player.HeroesKilled], player.WavesCleared, player.RemainingAttacks, player.Relics)
            {
                Attacker = player.Attacker,
            };
    }

    private void KillNextHero(GuildWarMatch.Side side)
    {
        var now = World.Current.Clock.Time;
        if (now < _testUpdateNext || GetPlayerList(side).Find(static player => !player.IsDefeated) is not { } player) return;
        _testUpdateNext = now + TestUpdateNextSeconds;
        player.HeroesKilled[player.HeroesKilled.IndexOf(false)] = true;
        UpdateRevision();
    }
}
