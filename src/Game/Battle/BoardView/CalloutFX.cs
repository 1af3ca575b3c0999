using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// A short show, such as that of several collapses at once. It can name the best gem that they make: a picture of it goes to
/// each <see cref="GemVFXTag"/>, and the number of such gems into the texts.
/// </summary>
public sealed class CalloutFX : Component
{
    private readonly List<ClipPlayer> _players = [];

    /// <summary>Without gems.</summary>
    public void Configure() => Stop();

    public void Configure(IGemBoardRenderer renderBoard, IReadOnlyList<MatchGroup> matches, Dictionary<string, string>? strings)
    {
        Stop();
        var places = Object.GetAllBelow<GemVFXTag>(inactiveToo: true);
        if (places.Count == 0 || FindBest(matches) is not var (best, count)) return;
        foreach (var place in places) renderBoard.PlaceGemForVFX(best, place.Object);
        strings ??= [];
        strings["gemcount"] = Util.Format("{0}", count);
        foreach (var label in Object.GetAllBelow<VFXLabel>(inactiveToo: true))
        {
            label.Format(strings);
            label.Object.Active = true;
        }
    }

    public void Play()
    {
        FindPlayers();
        Object.Active = true;
        foreach (var player in _players)
            if (player.IsRunning) player.Play();
    }

    /// <summary>Ends when its clips have been seen.</summary>
    public IEnumerator AsyncPlay()
    {
        Play();
        while (this.IsAlive() && IsPlaying()) yield return null;
    }

    public void CleanUp() => Object.Destroy();

    /// <summary>The gem type of the highest rank that the matches make, and how many of it. Null for ordinary gems.</summary>
    private static (GemType Type, int Count)? FindBest(IReadOnlyList<MatchGroup> matches)
    {
        var made = matches.Select(match => match.InfoGetUpgradeGem()).OfType<BoardGem>()
            .GroupBy(gem => gem.GemType.GetRank(gem.UpgradeTargetRank))
            .Where(group => group.Key.Rank > 0)
            .OrderByDescending(group => group.Key.Rank).ThenByDescending(group => group.Count()).FirstOrDefault();
        return made is null ? null : (made.Key, made.Count());
    }

    private void Stop()
    {
        FindPlayers();
        foreach (var player in _players) player.Stop();
    }

    private bool IsPlaying()
    {
        foreach (var player in _players)
            if (player.IsAlive() && player.IsRunning && player.Clip is { } clip && player[clip.Name] is { Enabled: true, Ended: false }) return true;
        return false;
    }

    /// <summary>Those that play by themselves when they are shown.</summary>
    private void FindPlayers()
    {
        _players.Clear();
        Object.CollectBelow(_players, inactiveToo: true);
        _players.RemoveAll(static player => !player.PlaysAtOnce || player.Clip is null);
    }
}
