using QV.Protocol.RB;
using Vantorial.Engine;

namespace QV;

/// <summary>A row for a participant in the fight against a raid boss.</summary>
public sealed class RaidBossParticipantView : Component
{
    [Set] public required Image Row { get; init; }

    /// <summary>The row's picture for the player.</summary>
    [Set] public required Picture OwnRow { get; init; }

    [Set] public required Label Rank { get; init; }
    [Set] public required HeroPortrait Portrait { get; init; }
    [Set] public required Label Gamer { get; init; }
    [Set] public required Label Damage { get; init; }

    /// <summary>Adds a row for each player who has fought the boss.</summary>
    public static void AddRows(SceneObject list, string template, RaidBossObservable boss)
    {
        var isScored = boss.RaidBoss.ConfigRaidBoss is { IsHighScoreMode: true };
        foreach (var (index, player) in boss.Participants.Where(static player => player.Battles > 0).Index())
            list.Make(template).Need<RaidBossParticipantView>().Setup(player, index + 1, isScored ? player.BestTotalDamageAsDoublePerBattle : player.DamageByPlayer);
    }

    /// <param name="damage">The total, or that of the best battle.</param>
    private void Setup(RBParticipant participant, int position, double damage)
    {
        if (participant.Gamer.GamerId == ProfileManager.Player?.BasicInfo?.GamerId) Row.Picture = OwnRow;
        (Rank.Text, Gamer.Text, Damage.Text) = ($"{position}", participant.Gamer.Display, Util.Format("{0:N0}", damage));
        Portrait.Show(participant.Gamer.GetProfileHero(ConfigManager.Data) is { ConfigHero: not null } leader ? leader.HeroAsset : null);
    }
}
