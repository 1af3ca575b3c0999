using System.Collections;
using QV.Protocol.GuildWar;

namespace QV;

/// <summary>The ids of the defenders in guild wars, and of their relics, by slot. The lists belong to the caller, and are changed in place.</summary>
public sealed record DefenderLists(List<string> Heroes, List<string> Relics)
{
    public IEnumerator Save()
    {
        // Copies, since the lists may change before the request is written.
        var request = new GuildWarSetTeamRequest([.. Heroes], [.. Relics]);
        yield return ThriftServer.Instance.Send(request);
        Analytics.Instance.GuildWarSetTeam(request.HeroIds, request.RelicIds);
    }
}
