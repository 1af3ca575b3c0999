using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Ends the tutorial, and completes its battle.</summary>
public sealed class BypassTutorial : Handler<BypassTutorialRequest, BypassTutorialResponse>
{
    public override BypassTutorialResponse Handle(BypassTutorialRequest request, Player player)
    {
        player.Profile.TutorialStates = [];
        (player.Profile.CompletedMissionMoves ??= []).TryAdd(player.Game.Config.TutorialOverrides.Battle1Mission, UnlockAllMissions.ManyMoves);
        return new();
    }
}
