using System.Collections;
using QV.Config;
using QV.Protocol.Leaderboard;
using QV.Wire;

namespace QV;

/// <summary>
/// What the client knows of one division: its league, its size, where a certain entrant stands, and the pages that were
/// used last. Rows between them are fetched while the player scrolls.
/// </summary>
/// <typeparam name="TPage">The response to both kinds of requests.</typeparam>
/// <typeparam name="TRow">The row of a player or guild.</typeparam>
public abstract class StandingsSource<TPage, TRow>(ILeaderboard leaderboard) where TPage : Record, ILeaderboardPage<TRow>, new()
    where TRow : class
{
    private const int PagesKept = 5;

    private IRequest<TPage>? _initialRequest;
    private ThriftServer.Response<TPage>? _initialResponse;

    public ILeaderboard Leaderboard => leaderboard;

    /// <summary>Null until it is known.</summary>
    public ILeaderboardLeague? League { get; private set; }

    /// <summary>Whether the entrant has no score yet. Then there is nothing to fetch.</summary>
    public bool IsProvisionalLeague { get; private set; }

    public int DivisionId { get; private set; }
    public int DivisionTotal { get; private set; }
    public bool ParsedInitialResponse { get; private set; }

    /// <summary>Whether the server has refused the first page, so that there is nothing to show.</summary>
    public bool IsRefused { get; private set; }

    /// <summary>The ribbon of the requested entrant; empty without a place.</summary>
    public string FocusedRibbonId { get; private set; } = "";

    /// <summary>The row of the requested entrant within its ribbon; -1 without a place.</summary>
    public int FocusedIndexInRibbon { get; private set; } = -1;

    /// <summary>The requested pages, from the one used last. Some may still be on their way.</summary>
    public LRUCache<ThriftServer.Response<TPage>> Responses { get; } = new(PagesKept);

    protected string LeagueId => League?.LeaderboardLeagueId ?? "";

    /// <summary>Sends the first request, once.</summary>
    public void FetchInitialResponse()
    {
        if (ParsedInitialResponse || _initialResponse is not null) return;
        _initialResponse = ThriftServer.Instance.Send(_initialRequest!);
        Responses.Add(_initialResponse);
    }

    /// <summary>Waits for the first response. Call <see cref="FetchInitialResponse"/> before.</summary>
    public IEnumerator ParseInitialResponse()
    {
        if (ParsedInitialResponse) yield break;
        while (!_initialResponse!.Done) yield return null;
        if (_initialResponse.Payload is not { } page)
        {
            IsRefused = true;
            yield break;
        }
        page.Parse();
        (League, DivisionId, DivisionTotal) = (leaderboard.FindLeague(page.League), page.Division, page.Total);
        if (page.RequestedPosition >= 0 && League?.RibbonAt(page.RequestedPosition) is { } ribbon)
            (FocusedRibbonId, FocusedIndexInRibbon) = (ribbon.LeaderboardRibbonId, page.RequestedPosition - ribbon.PositionStart + 1);
        ParsedInitialResponse = true;
    }

    /// <summary>Whether a requested page is still on its way.</summary>
    public bool IsFetching => Responses.Any(static response => !response.Done);

    /// <summary>Reads the pages that have arrived.</summary>
    public void ParseResponses()
    {
        foreach (var response in Responses) response.Payload?.Parse();
    }

    /// <summary>Requests the page that the player is about to scroll to, unless the known rows are enough.</summary>
    /// <param name="middle">The position in the middle of the view.</param>
    public void FetchAround(int middle)
    {
        // A refused page would be refused again.
        if (Responses.Any(static response => response.Failed)) return;
        var pages = Responses.Select(static response => response.Payload).OfType<ILeaderboardPage<TRow>>().ToList();
        if (PageChoice.Find(pages, middle) is not { } next) return;
        Responses.Add(Responses.First(response => response.Payload == (object)next.Neighbour));
        FetchByPage(next.Id);
    }

    public void FetchByPage(string page)
    {
        if (!IsProvisionalLeague) Responses.Add(ThriftServer.Instance.Send(RequestPage(page)));
    }

    /// <summary>Returns the number of rows of a ribbon in this division.</summary>
    public int CountRows(ILeaderboardRibbon ribbon)
    {
        var rest = Math.Max(0, DivisionTotal - ribbon.PositionStart + 1);
        return ribbon.LeaderboardRibbonId == League!.RibbonIds[^1] ? rest : Math.Min(rest, ribbon.PositionEnd - ribbon.PositionStart + 1);
    }

    /// <summary>Returns the row at a position, counted from 0; null if it has to be fetched first.</summary>
    /// <param name="setAsUsed">Whether the page is in use, so that others are dropped first.</param>
    public TRow? PositionInfoForPosition(int position, bool setAsUsed)
    {
        foreach (var response in Responses)
        {
            if (response.Payload?.Positions.GetValueOrDefault(position) is not { } row) continue;
            if (setAsUsed) Responses.Add(response);
            return row;
        }
        return null;
    }

    protected void BeginWith(IRequest<TPage> request, ILeaderboardLeague? league) => (_initialRequest, League) = (request, league);

    /// <summary>For an entrant without a score.</summary>
    protected void BeginProvisional(ILeaderboardLeague? league) => (League, IsProvisionalLeague, ParsedInitialResponse) = (league, true, true);

    protected abstract IRequest<TPage> RequestPage(string page);
}
