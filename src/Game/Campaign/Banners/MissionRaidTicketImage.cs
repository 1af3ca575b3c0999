using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the raid ticket of the mission, if it has one, in the image beside it.</summary>
public sealed class MissionRaidTicketImage : MissionElement
{
    public override void Setup(Mission mission, Component source) => ShowCurrency(mission.RaidTicketId);
}
