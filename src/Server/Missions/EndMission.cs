using QV.Config;
using QV.Protocol;

namespace QV.Server;

/// <summary>Pays a won mission once. The ledger of the battle must prove the victory.</summary>
public sealed class EndMission : Handler<EndMissionRequest, EndMissionResponse>
{
    public override EndMissionResponse Answer(EndMissionRequest ask, Player player)
    {
        // A repeated request: the mission is already paid.
        if (player.Notes.Mission is not { } open || open.Start.MissionInstanceId != ask.MissionInstanceId) return new();
        player.Notes.Mission = null;
        if (Ledgers.FindContradiction(ask.ProofOfWork, open, ask.MoveCount, player.Realm) is { } doubt)
        {
            player.Realm.Log($"{player.Id}: the result of {open.Start.MissionId} is refused: {doubt}");
            return new();
        }
        player.Missions.Win(open.Start, ask.MoveCount);
        player.CountTeam(QuestType.HeroUseTeamWinMission, QuestType.SkinUseTeamWinMission);
        player.Count(QuestType.GemMatched, amount: Ledgers.MatchedGems(ask.ProofOfWork!));
        player.Count(QuestType.SkillUsed, amount: Ledgers.UsedSkills(ask.ProofOfWork!));
        if (open.Helper is { } helper) player.AllowThanks(open.Start.MissionInstanceId, helper);
        return new();
    }
}
