using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Starts the tutorial again.</summary>
public sealed class ResetTutorialStates : Handler<ResetTutorialStatesRequest, ResetTutorialStatesResponse>
{
    public override ResetTutorialStatesResponse Handle(ResetTutorialStatesRequest request, Player player)
    {
        player.Profile.TutorialStates = [.. player.Game.Config.TutorialStates.Where(static state => state.Value.Starting).Select(static state => state.Key)];
        return new();
    }
}
