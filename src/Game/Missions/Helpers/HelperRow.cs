using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>A player and the leader that can join the battle.</summary>
public sealed class HelperRow : PoolableObject
{
    private HeroCard? _card;

    [Set] public required SceneObject CardRoot { get; init; }
    [Set] public required Label PlayerName { get; init; }
    [Set] public required Label HeroName { get; init; }
    [Set] public required Label Level { get; init; }
    [Set] public required DarkenButton Button { get; init; }

    public void Setup(SocialBasicInfo helper, Action choose)
    {
        var hero = helper.GetProfileHero(ConfigManager.Data);
        ReleaseCard();
        _card = ChromeManager.Instance.Cards.MediumCardForHero(hero);
        _card.Button.Enabled = false;
        _card.Rect.SetParentAndFill(CardRoot);
        PlayerName.Text = helper.DisplayWithTag;
        HeroName.Text = $"{hero.ConfigHero.Display}";
        Level.Text = MissionTexts.LEVEL_FORMAT.Format(hero.LevelDisplay);
        Button.Setup(_ => choose());
    }

    public override void ResetForPool() => ReleaseCard();

    protected override void OnDestroyed() => ReleaseCard();

    private void ReleaseCard()
    {
        _card.Live()?.Destroy();
        _card = null;
    }
}
