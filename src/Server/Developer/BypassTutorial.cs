using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Ends the tutorial, and completes its battle.</summary>
public sealed class BypassTutorial : Handler<BypassTutorialRequest, BypassTutorialResponse>
{
    public override BypassTutorialResponse Handle(BypassTutorialRequest request, Player player)
    {
        player.Profile.TutorialStates = [];
        UnlockAllMissions.Complete(player, player.Game.Config.TutorialOverrides.Battle1Mission);
        return new();
    }
}
