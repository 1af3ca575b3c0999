using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the tickets that finish the mission, if there are any, in the image beside it.</summary>
public sealed class MissionRaidTicketImage : MissionElement
{
    public override void Setup(Mission mission, Component source) => ShowCurrency(mission.RaidTicketId);
}
