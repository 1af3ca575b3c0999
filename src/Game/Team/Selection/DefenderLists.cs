using System.Collections;
using QV.Protocol.GuildWar;

namespace QV;

/// <summary>The ids of the defenders in guild wars, and of their relics, by slot. The lists belong to the caller, and are changed in place.</summary>
public sealed record DefenderLists(List<string> Heroes, List<string> Relics)
{
    public IEnumerator Save()
    {
        yield return ThriftServer.Instance.Send(new GuildWarSetTeamRequest(Heroes, Relics));
        Analytics.Instance.GuildWarSetTeam(Heroes, Relics);
    }
}
