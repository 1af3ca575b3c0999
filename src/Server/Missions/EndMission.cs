using QV.Config;
using QV.Protocol;

namespace QV.Server;

/// <summary>Pays a won mission once. The ledger of the battle must prove the victory.</summary>
public sealed class EndMission : Handler<EndMissionRequest, EndMissionResponse>
{
    public override EndMissionResponse Handle(EndMissionRequest request, Player player)
    {
        // A repeated request: the mission is already paid.
        if (player.Notes.Mission is not { } open || open.Start.MissionInstanceId != request.MissionInstanceId) return new();
        player.Notes.Mission = null;
        if (Ledgers.CheckVictory(request.ProofOfWork, open, request.MoveCount, player) is { } problem)
        {
            player.Game.Log($"{player.Id}: the result of {open.Start.MissionId} is refused: {problem}");
            return new();
        }
        player.Missions.Win(open.Start, request.MoveCount);
        if (player.Game.Config.Missions.TryGetValue(open.Start.MissionId, out var mission))
            player.ScoreBattle(BattlePoints.For(mission, player.Game), DateTime.UnixEpoch.AddSeconds(open.StartedAt));
        player.CountTeam(QuestType.HeroUseTeamWinMission, QuestType.SkinUseTeamWinMission);
        player.Count(QuestType.GemMatched, amount: Ledgers.MatchedGems(request.ProofOfWork!));
        player.Count(QuestType.SkillUsed, amount: Ledgers.UsedSkills(request.ProofOfWork!));
        if (open.Helper is { } helper) player.AllowThanks(open.Start.MissionInstanceId, helper);
        return new();
    }
}
