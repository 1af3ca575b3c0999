using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the configured heroes at any level, with all skills.</summary>
public sealed class HeroPage : Component
{
    /// <summary>The brightness of an affinity's colour behind light text.</summary>
    private const float Dusk = 0.42f;

    /// <summary>
    /// The available height in units, including effects above the figure. Only very tall figures are scaled down.
    /// </summary>
    private const float Headroom = 350, FullSize = 1.7f;

    private Data _data = null!;
    private List<string> _heroes = [];
    private Profile.Hero _hero = null!;
    private int _skill;

    [Set] public required Figure Figure { get; init; }
    [Set] public required Image Affinity { get; init; }
    [Set] public required SceneObject Stars { get; init; }
    [Set] public required Label HeroName { get; init; }
    [Set] public required Label Level { get; init; }
    [Set] public required Label Levels { get; init; }
    [Set] public required Slider LevelSlider { get; init; }
    [Set] public required Label Attack { get; init; }
    [Set] public required Label Health { get; init; }
    [Set] public required Label Recovery { get; init; }
    [Set] public required Image SkillPanel { get; init; }
    [Set] public required Image SkillIcon { get; init; }
    [Set] public required Label SkillName { get; init; }
    [Set] public required Label SkillText { get; init; }
    [Set] public required Label SkillNumber { get; init; }
    [Set] public required Label PowerUpCost { get; init; }
    [Set] public required Label AwakenCost { get; init; }
    [Set] public required DarkenButton PowerUpButton { get; init; }
    [Set] public required DarkenButton AwakenButton { get; init; }

    /// <summary>The initial hero.</summary>
    [Set] public string First { get; init; } = "r2_fire_warden";

    private Config.Hero Kind => _hero.ConfigHero;

    // --- Actions

    public void Next() => Turn(1);

    public void Previous() => Turn(-1);

    /// <param name="place">From 0 for the first level to 1 for the last.</param>
    public void Grow(float place) => SetLevel((int)MathF.Round(place * Kind.LevelMax));

    public void PowerUp()
    {
        SetLevel(_hero.Level + 1);
        Figure.PlayOnce("Cheer");
    }

    public void Awaken()
    {
        _hero.AwakeningLevel++;
        ShowNumbers();
        Figure.PlayOnce("Cast");
    }

    public void NextSkill()
    {
        _skill++;
        ShowSkill();
    }

    // --- Display

    protected override void OnFirstFrame()
    {
        _data = ShippedContent.Load();
        // Later forms are on the Evolution page.
        _heroes = [.. from hero in _data.Heroes where hero.Value is { HideInUi: false, AwakeningAlternateHeroIds.Count: 0 } select hero.Key];
        Put(First, level: 41);
    }

    private void Turn(int by) => Put(_heroes[(_heroes.IndexOf(_hero.ConfigHeroId) + by + _heroes.Count) % _heroes.Count], _hero.Level);

    private void Put(string id, int level)
    {
        _hero = Profile.Hero.TempHero(_data, id, 0, Math.Min(level, _data.Heroes[id].LevelMax), 0, null);
        _skill = 0;
        var assets = World.Service<Assets>();
        var art = Kind.HeroAsset;
        Figure.Data = assets.Get<FigureData>(art.GetAnimAssetPath());
        Figure.Transform.LocalScale = new(Math.Min(FullSize, Headroom / Figure.Bounds.Height));
        Figure.Object.GetOrAdd<AsyncAmbientFX>().Setup(art.BundleId, art.GetAmbientFxAssetPath(), AssetType.HeroAmbientFX);
        var affinity = _data.Affinities[Kind.AffinityId];
        Affinity.Picture = assets.Get<Picture>(affinity.IconAsset!.GetAssetPath());
        var color = Kind.AffinityId.GetBaseColor();
        SkillPanel.Color = new(color.R * Dusk, color.G * Dusk, color.B * Dusk);
        HeroName.Text = Kind.Display.ToUpper()!;
        ShowStars(Stars, Kind);
        SetLevel(_hero.Level);
    }

    /// <summary>Shows the hero's current stars and those that it can still reach.</summary>
    internal static void ShowStars(SceneObject stars, Config.Hero kind)
    {
        for (var i = 0; i < stars.Children.Count; i++)
        {
            stars.Children[i].Active = i < kind.MaxRarityId;
            stars.Children[i].Need<Image>().Picture =
                stars.World.Service<Assets>().Get<Picture>(i < kind.RarityId ? "pictures/ui/star_full" : "pictures/ui/star_empty");
        }
    }

    private void SetLevel(int level)
    {
        _hero.Level = Math.Clamp(level, 0, Kind.LevelMax);
        ShowNumbers();
    }

    private void ShowNumbers()
    {
        Level.Text = _hero.LevelDisplay;
        Levels.Text = $"/ {Kind.HeroLevelCurveAt(Kind.LevelMax).Display}";
        LevelSlider.Value = (float)_hero.Level / Kind.LevelMax;
        Attack.Text = Util.Format("{0:N0}", _hero.Attack);
        Health.Text = Util.Format("{0:N0}", _hero.Health);
        Recovery.Text = Util.Format("{0:N0}", _hero.Recovery);
        PowerUpButton.Disabled = _hero.Level == Kind.LevelMax;
        PowerUpCost.Text = Util.Format("{0:N0}", Kind.FeedCostAtLevel(_hero.Level));
        AwakenButton.Disabled = _hero.NextAwakeningCurve is null;
        AwakenCost.Text = _hero.NextAwakeningCurve is { } next ? Util.Format("{0:N0}", next.CurrencyCost) : Kind.AwakeningCurves[^1].Display;
        ShowSkill();
    }

    private void ShowSkill()
    {
        Skill[] skills = [Kind.ActiveSkill, Kind.LeaderSkill, .. Kind.CounterSkills, .. Kind.AdditionalSkills, .. Kind.EventSkills];
        var skill = skills[_skill % skills.Length];
        SkillIcon.Picture = World.Service<Assets>().Get<Picture>(skill.GetIconAssetForAffinity((int)Kind.AffinityId)!.GetAssetPath());
        SkillName.Text = skill.GetFormattedDisplay(SkillTexts.OwnPower);
        SkillText.Text = _hero.Describe(skill);
        SkillNumber.Text = $"SKILL {_skill % skills.Length + 1} OF {skills.Length}";
    }
}
