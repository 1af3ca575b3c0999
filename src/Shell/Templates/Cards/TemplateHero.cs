namespace QV;

/// <summary>
/// The hero that a template's symbols describe. The same instance is reused while the symbols are unchanged.
/// </summary>
internal sealed class TemplateHero
{
    public Profile.Hero? Hero { get; private set; }

    /// <param name="id">Empty keeps the current hero.</param>
    /// <param name="level">Counted from 1.</param>
    public Profile.Hero? Read(ITemplateSource view, string id, string level, string awakeningLevel, string skinId = "")
    {
        if (view.Value(id) is not { Length: > 0 } heroId) return Hero;
        var (wantedLevel, awakening, skin) = (view.Number(level, ifEmpty: 1) - 1, view.Number(awakeningLevel, ifEmpty: 0), view.Value(skinId).Trim());
        if (Hero is { } hero && hero.ConfigHeroId == heroId && hero.Level == wantedLevel && hero.AwakeningLevel == awakening
            && (hero.HasSkin ? hero.Skin : "") == skin)
            return Hero;
        ConfigManager.Data.Heroes.Need(heroId);
        return Hero = Profile.Hero.TempHero(ConfigManager.Data, heroId, 0, wantedLevel, awakening, skin == "" ? null : skin);
    }
}
