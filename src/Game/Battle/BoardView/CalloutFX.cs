using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// A short presentation, for example of several simultaneous collapses. It can show the best gem that they create: its picture is added to
/// each <see cref="GemVFXTag"/>, and the number of such gems to the texts.
/// </summary>
public sealed class CalloutFX : Component
{
    private readonly List<ClipPlayer> _players = [];

    /// <summary>Sets up a callout without gems.</summary>
    public void Configure() => Stop();

    public void Configure(IGemBoardRenderer renderBoard, IReadOnlyList<MatchGroup> matches, Dictionary<string, string>? strings)
    {
        Stop();
        var places = Object.GetAllBelow<GemVFXTag>(inactiveToo: true);
        if (places.Count > 0 && FindBest(matches) is var (best, count))
        {
            foreach (var place in places) renderBoard.PlaceGemForVFX(best, place.Object);
            strings ??= [];
            strings["gemcount"] = Util.Format("{0}", count);
        }
        // Skills have texts, but no gems.
        if (strings is null) return;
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

    /// <summary>Ends when all clips have ended.</summary>
    public IEnumerator AsyncPlay()
    {
        Play();
        while (this.IsAlive() && IsPlaying()) yield return null;
    }

    public void CleanUp() => Object.Destroy();

    /// <summary>Returns the highest gem type that the matches create, and its number. Null for normal gems.</summary>
    private static (GemType Type, int Count)? FindBest(IReadOnlyList<MatchGroup> matches)
    {
        var upgradeGems = matches.Select(match => match.InfoGetUpgradeGem()).OfType<BoardGem>()
            .GroupBy(gem => gem.GemType.GetRank(gem.UpgradeTargetRank))
            .Where(group => group.Key.Rank > 0)
            .OrderByDescending(group => group.Key.Rank).ThenByDescending(group => group.Count()).FirstOrDefault();
        return upgradeGems is null ? null : (upgradeGems.Key, upgradeGems.Count());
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

    /// <summary>Finds the clip players that start automatically.</summary>
    private void FindPlayers()
    {
        _players.Clear();
        Object.CollectBelow(_players, inactiveToo: true);
        _players.RemoveAll(static player => !player.PlaysAtOnce || player.Clip is null);
    }
}
