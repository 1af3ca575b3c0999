using System.Globalization;
using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Previews a mission: some of its enemies on the stage, and a sign with waves, levels and affinities.</summary>
public sealed class MissionCast : TemplateAssetElement, IStaticLocalizer
{
    private static readonly LocalizedString MISSION_WAVES_FORMAT = LocalizedString.Create("MISSION_WAVES_FORMAT", "{0} {0:plural(wave/waves)}");
    private static readonly LocalizedString MISSION_LEVELS_FORMAT = LocalizedString.Create("MISSION_LEVELS_FORMAT", "Lv {0} to {1}");

    /// <summary>The ids of the enemies, separated by blanks. The strongest is first.</summary>
    [Set, TemplateSymbol(TemplateSymbolType.String)] public string Enemies { get; set; } = "{enemies}";

    [Set, TemplateSymbol(TemplateSymbolType.String)] public string Waves { get; set; } = "{waves}";
    [Set, TemplateSymbol(TemplateSymbolType.String)] public string LowestLevel { get; set; } = "{lowest}";
    [Set, TemplateSymbol(TemplateSymbolType.String)] public string HighestLevel { get; set; } = "{highest}";

    [Set] public required List<AsyncSkeleton> Figures { get; init; }

    /// <summary>Holds the figures.</summary>
    [Set] public required LayoutRect Group { get; init; }

    [Set] public required LayoutRect Sign { get; init; }
    [Set] public required Label WavesText { get; init; }
    [Set] public required Label LevelsText { get; init; }
    [Set] public required List<AsyncImage> Affinities { get; init; }

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        var enemies = view.Value(Enemies).Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(id => Data.Enemies[id]).ToList();
        foreach (var (place, figure) in Figures.Index())
        {
            var asset = enemies.ElementAtOrDefault(place)?.HeroAsset;
            figure.Setup(asset?.BundleId, asset?.GetAnimAssetPath(), AssetType.HeroAnimated);
        }
        var (waves, lowest, highest) = (view.Value(Waves), view.Value(LowestLevel), view.Value(HighestLevel));
        WavesText.Text = int.TryParse(waves, CultureInfo.InvariantCulture, out var count) ? MISSION_WAVES_FORMAT.Format(count) : "";
        LevelsText.Text = lowest == highest ? MissionTexts.LEVEL_FORMAT.Format(lowest) : MISSION_LEVELS_FORMAT.Format(lowest, highest);
        var affinities = enemies.Select(static enemy => enemy.AffinityId).Distinct().ToList();
        foreach (var (place, icon) in Affinities.Index())
        {
            icon.Object.Active = place < affinities.Count;
            icon.Setup(place < affinities.Count ? Data.Affinities[affinities[place]].IconAsset : null);
        }
    }

    /// <summary>Gives the enemies the whole width if there is no ally.</summary>
    public void Arrange(bool hasHelper)
    {
        if (hasHelper) return;
        Group.AnchoredPosition = Group.AnchoredPosition with { X = 0 };
        Sign.SetInset(Edge.Left, Margin, Sign.Object.Parent!.Rect.Width - 2 * Margin);
    }

    /// <summary>Enlarges the figures, whose feet stay on the ground. Beside an ally they move towards the middle, so that none leaves the stage.</summary>
    public void Enlarge(float factor)
    {
        Group.LocalScale *= factor;
        Group.AnchoredPosition -= (factor - 1) * new Vector2(Group.AnchoredPosition.X / 2, Figures[0].Rect.AnchoredPosition.Y);
    }

    private const float Margin = 8;
}
