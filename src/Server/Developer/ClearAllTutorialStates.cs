using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Ends the tutorial.</summary>
public sealed class ClearAllTutorialStates : Handler<ClearAllTutorialStatesRequest, ClearAllTutorialStatesResponse>
{
    public override ClearAllTutorialStatesResponse Answer(ClearAllTutorialStatesRequest ask, Player player)
    {
        player.Profile.TutorialStates = [];
        return new();
    }
}
