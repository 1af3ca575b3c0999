using System.Collections;
using QV.Config;
using Vantorial.Engine;
using static QV.HeroDetailsButtonLayout;

namespace QV;

/// <summary>What can be done with the hero on the present page.</summary>
public sealed partial class HeroDetailsController
{
    private static readonly LocalizedString UNEQUIPPING = LocalizedString.Create("UNEQUIPPING", "Unequipping...");

    /// <summary>Of buttons that stand alone in their row, and of those that share it.</summary>
    private const float LargeText = 20, SmallText = 14;

    // --- Rows of buttons, which hide when nothing is in them

    [Set] public required LayoutRect ButtonRows { get; init; }
    [Set] public required SceneObject ButtonsTop { get; init; }
    [Set] public required SceneObject ButtonsMiddle { get; init; }
    [Set] public required SceneObject ButtonsBottom { get; init; }

    [Set] public required DarkenButton PowerUpButton { get; init; }
    [Set] public required DarkenButton UnequipButton { get; init; }
    [Set] public required DarkenButton SelectButton { get; init; }
    [Set] public required DarkenButton RemoveButton { get; init; }

    private (int Group, int Team) TeamPlace => (Model!.TeamGroupIndex, Model.TeamIndex);

    private void SetupButtons()
    {
        Setup(PowerUpButton, Fusion, OnPowerUpButtonPressed);
        Setup(UnequipButton, UnequipHero, hero => StartRoutine(Unequip(hero)));
        Setup(SelectButton, SelectEquipHero | SelectHero, OnSelectButtonPressed);
        Setup(RemoveButton, RemoveHero, hero =>
        {
            Model!.RemoveCallback?.Invoke(hero);
            SceneManager.Instance.PopScene();
        });
    }

    private void Setup(DarkenButton button, HeroDetailsButtonLayout layout, Action<Profile.Hero> pressed)
    {
        button.Object.Active = Model!.IsButtonLayoutSet(layout);
        button.Setup(_ => pressed(Model.CurrentHero!));
    }

    private void UpdateButtonsForHero(Profile.Hero hero)
    {
        PowerUpButton.Disabled = hero.Level >= hero.ConfigHero.LevelMax;
        ArrangeButtons();
    }

    /// <summary>The card and the room behind it stand on the buttons.</summary>
    private void ArrangeButtons()
    {
        foreach (var row in new[] { ButtonsTop, ButtonsMiddle, ButtonsBottom })
        {
            var count = row.Children.Count(static button => button.Active);
            row.Active = count > 0;
            foreach (var button in row.Children)
                if (button.GetBelow<Label>(inactiveToo: true) is { } label) label.FontSize = count > 2 ? SmallText : LargeText;
        }
        World.Layout.Rebuild(ButtonRows);
        var height = ButtonRows.Height;
        Stage.OffsetMin = new(0, height > 0 ? height + 2 * Margin : Margin);
        Backdrop.AnchoredPosition = new(0, Math.Max(0, height - OneRow));
    }

    /// <summary>What the hero was is kept, so that its gains can be seen when the screen is shown again.</summary>
    private void OnPowerUpButtonPressed(Profile.Hero hero)
    {
        Model!.OriginalHero = hero.Clone();
        SceneManager.Instance.PushScene(HeroPowerupModel.ModelWithHero(hero));
    }

    private IEnumerator Unequip(Profile.Hero hero)
    {
        var (group, team) = TeamPlace;
        if (TeamUtil.Instance.GetPosition(group, team, hero) is >= 0 and var position) TeamUtil.Instance.UnequipHero(group, team, position);
        using var blocked = BlockableEventSystem.Instance.SceneInputBlocker();
        var spinner = ChromeManager.Instance.RequestSpinner(WaitSpinner.kServerRequestDelay, $"{UNEQUIPPING}");
        try { yield return TeamUtil.Instance.SyncServerIfNeeded(); }
        finally { ChromeManager.Instance.SpinnerDone(spinner); }
        SceneManager.Instance.PopScene();
    }

    /// <summary>A hero who stands elsewhere in the same team changes places.</summary>
    private void OnSelectButtonPressed(Profile.Hero hero)
    {
        if (Model!.IsButtonLayoutSet(SelectEquipHero))
        {
            var ((group, team), teams) = (TeamPlace, TeamUtil.Instance);
            var former = teams.GetPosition(group, team, hero);
            var other = teams.GetHeroAt(group, team, Model.TeamPosition);
            if (former >= 0 && other is not null) teams.EquipHero(group, team, former, other);
            else if (former >= 0) teams.UnequipHero(group, team, former);
            teams.EquipHero(group, team, Model.TeamPosition, hero);
        }
        Model.SelectCallback?.Invoke(hero);
        SceneManager.Instance.PopScene();
    }
}
