using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Ends the tutorial.</summary>
public sealed class ClearAllTutorialStates : Handler<ClearAllTutorialStatesRequest, ClearAllTutorialStatesResponse>
{
    public override ClearAllTutorialStatesResponse Handle(ClearAllTutorialStatesRequest request, Player player)
    {
        player.Profile.TutorialStates = [];
        return new();
    }
}
