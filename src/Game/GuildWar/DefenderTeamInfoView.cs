using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>A configured view of the heroes and relics that defend a player.</summary>
public sealed class DefenderTeamInfoView : TemplateAssetView<DefenderTeamInfo>
{
    private const string PowerLevel = "defenders.powerLevel";

    [Set] public HeroCard[] HeroCards { get; init; } = [];

    /// <summary>Each shows the power of the hero on the card with the same index.</summary>
    [Set] public Label[] PowerTexts { get; init; } = [];

    /// <summary>Whether free places come first.</summary>
    [Set] public bool PlaceNullHeroesInFront { get; init; }

    /// <summary>The format of a hero's power. If empty, "PWR" precedes it.</summary>
    [Set] public string CustomPowerFormatString { get; init; } = "";

    /// <summary>The guild war whose badges the heroes show, if any.</summary>
    public IPvpActivity? Activity { get; set; }

    public override void Setup(DefenderTeamInfo? model, AssetLoader? loader, IReadOnlyList<string> withTemplates)
    {
        base.Setup(model, loader, withTemplates);
        var (heroes, relics) = (model?.AsNonNullHeroes ?? [], model?.AsNonNullRelics ?? []);
        var usual = $"{LocalizedCardStrings.POWER_FORMAT_NOPRECISION_METRIC}";
        var format = CustomPowerFormatString != "" ? CustomPowerFormatString : usual;
        var first = PlaceNullHeroesInFront ? Math.Max(0, HeroCards.Length - heroes.Count) : 0;
        foreach (var hero in heroes) hero.ConfigureForPvpActivity(Activity, relics, useAttackerIcons: false);
        foreach (var (place, card) in HeroCards.Index()) card.Setup(heroes.ElementAtOrDefault(place - first), this, showScrim: false, showSkin: true);
        foreach (var (place, text) in PowerTexts.Index())
            text.Text = heroes.ElementAtOrDefault(place - first) is { } hero ? WordedText.Fill(format, usual, hero.DefensivePower(relics)) : "";
    }

    public override void PromiseImplicits(Action<TemplateSymbolType, string> addImplicit) => addImplicit(TemplateSymbolType.String, PowerLevel);

    public override void DeliverImplicits(TemplateSymbols replacements) => replacements.Add(PowerLevel, Util.Format("{0:N0}", Model?.PowerLevel ?? 0));
}
