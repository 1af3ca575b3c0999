using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows a hero as large as the window allows.</summary>
public sealed class AnimatedHeroDetailsSceneController : SceneController<AnimatedHeroDetailsSceneModel>
{
    /// <summary>Units from which the hero drops onto the stage, and the seconds that it takes.</summary>
    private const float DropHeight = 14, DropSeconds = 0.25f;

    [Set] public required AnimatedHero AnimatedHero { get; init; }
    [Set] public required TemplateAssetView Meadow { get; init; }

    public override SceneModel DebugSceneModel()
    {
        var kinds = ConfigManager.Data.Heroes.Values.Where(static hero => !hero.HideInUi).ToList();
        return new AnimatedHeroDetailsSceneModel(Profile.Hero.TempHero(ConfigManager.Data, kinds[World.Random.Next(kinds.Count)].HeroId!, 0, 0, 0, null));
    }

    public override IEnumerator SetupLayout()
    {
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        var types = Model.Hero.ConfigHero.HeroTypes;
        var subtitle = types.Length == 0
            ? $"{HeroCardTexts.HERO_CARD_NO_TYPES}"
            : string.Join(", ", types.Where(static type => !type.HideInUi).Select(static type => type.Display));
        NavigationBar.SetupNavigationItems(_ => BackButtonCallback(), Model.Title, subtitle);
        Meadow.Setup(AssetLoader, []);
        AnimatedHero.Setup(Model.Hero);
        while (!AnimatedHero.IsLoaded) yield return null;
    }

    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        var figure = AnimatedHero.Figure.Rect;
        var place = figure.AnchoredPosition;
        figure.AnchoredPosition = place + new System.Numerics.Vector2(0, DropHeight);
        yield return figure.MoveTo(place, DropSeconds, Ease.BackOut);
    }
}
