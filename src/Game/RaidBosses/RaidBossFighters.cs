using System.Collections;
using QV.Protocol.RB;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the heroes of those who fight a raid boss in front of it. Now and then one of them moves.</summary>
public sealed class RaidBossFighters : Component
{
    private const int Most = 8;
    private const float Distance = 36, InnerDepth = 0, OuterDepth = 14, InnerScale = 0.4f, OuterScale = 0.32f, ShortestPause = 1.2f, LongestPause = 3.5f;

    private readonly List<Figure> _figures = [];
    private string _shown = "";

    [Set] public required string FighterTemplate { get; init; }

    /// <summary>The player stands in the middle, and the best of the others beside.</summary>
    public void Show(IEnumerable<RBParticipant> participants)
    {
        var own = ProfileManager.Player?.BasicInfo?.GamerId;
        var leaders = participants.Where(static player => player.Battles > 0).OrderByDescending(player => player.Gamer.GamerId == own)
            .Select(static player => player.Gamer.GetProfileHero(ConfigManager.Data)).Where(static hero => hero.ConfigHero is not null).Take(Most).ToList();
        var shown = string.Join(' ', leaders.Select(static hero => hero.HeroAsset?.GetAnimAssetPath()));
        if (shown == _shown) return;
        _shown = shown;
        foreach (var figure in _figures) figure.Object.Destroy();
        _figures.Clear();
        // From outside to the middle, so that the player stands in front.
        for (var i = leaders.Count - 1; i >= 0; i--)
        {
            var fighter = Object.Make(FighterTemplate);
            var step = (i + 1) / 2;
            var outwards = step / (Most / 2f);
            fighter.Rect.AnchoredPosition = new((i % 2 == 0 ? -1 : 1) * step * Distance, InnerDepth + outwards * OuterDepth);
            fighter.Transform.LocalScale = new(InnerScale + (OuterScale - InnerScale) * outwards);
            fighter.Need<AsyncSkeleton>().Setup(leaders[i].HeroAsset?.BundleId, leaders[i].HeroAsset?.GetAnimAssetPath(), Config.AssetType.HeroAnimated);
            _figures.Add(fighter.Need<Figure>());
        }
    }

    protected override void OnEnabled() => StartRoutine(Move());

    private IEnumerator Move()
    {
        while (true)
        {
            yield return Wait.Seconds(ShortestPause + World.Random.NextSingle() * (LongestPause - ShortestPause));
            if (_figures.Count > 0) _figures[World.Random.Next(_figures.Count)].PlayOnce(World.Random.Next(3) == 0 ? "Cheer" : "Attack");
        }
    }
}
