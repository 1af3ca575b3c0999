using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows each of the player's heroes on the same card, so that a card that isn't reset completely is noticed. A tap leads to the main menu.</summary>
public sealed class HeroTest : SceneController<HeroTestModel>
{
    private const float SecondsPerHero = 2;

    [Set] public required HeroCard Display { get; init; }

    public override IEnumerator SetupLayout()
    {
        StartRoutine(ShowHeroes());
        yield break;
    }

    public void Leave() => SceneManager.Instance.PushScene(new MainMenuSceneModel());

    private IEnumerator ShowHeroes()
    {
        foreach (var hero in ProfileManager.Player.HeroesIter)
        {
            Display.Setup(hero, source: Display, showScrim: false, showSkin: true);
            yield return Wait.Seconds(SecondsPerHero);
        }
    }
}
