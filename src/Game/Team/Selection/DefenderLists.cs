using System.Collections;
using QV.Profile;
using QV.Protocol.GuildWar;

namespace QV;

/// <summary>The ids of the defenders in guild wars, and of their relics, by slot. Edits apply to these lists alone until they are saved.</summary>
public sealed record DefenderLists(List<string> Heroes, List<string> Relics)
{
    /// <summary>Returns the player's lists as the screens show them: free slots come last.</summary>
    public static DefenderLists OfPlayer()
    {
        var defenders = ProfileManager.Player.GuildWarDefenderTeamInfo;
        return new([.. defenders?.AsProfileHeroList.Select(static hero => hero?.HeroId ?? ProfileConstants.EmptyString) ?? []],
            [.. defenders?.AsProfileRelicList.Select(static relic => relic?.RelicId ?? ProfileConstants.EmptyString) ?? []]);
    }

    /// <summary>Returns the slot of an item in one of the lists, or the first free one if a new release has just removed the item.</summary>
    public static int SlotOf(string id, List<string> slots) =>
        slots.IndexOf(id) is >= 0 and var slot ? slot : slots.Count(static other => other != ProfileConstants.EmptyString);

    /// <summary>Sends the lists. The screen ignores touches until the server has confirmed them.</summary>
    /// <param name="text">Shown with the spinner.</param>
    public IEnumerator Save(string text = "")
    {
        // Copies, since the lists may change before the request is written.
        var request = new GuildWarSetTeamRequest([.. Heroes], [.. Relics]);
        var response = ThriftServer.Instance.Send(request);
        yield return response.Blocking(text);
        if (response.Payload is not null) Analytics.Instance.GuildWarSetTeam(request.HeroIds, request.RelicIds);
    }
}
