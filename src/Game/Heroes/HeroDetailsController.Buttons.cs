using System.Collections;
using QV.Config;
using QV.Protocol;
using Vantorial.Engine;
using static QV.HeroDetailsButtonLayout;

namespace QV;

/// <summary>What can be done with the hero on the present page.</summary>
public sealed partial class HeroDetailsController
{
    private static readonly LocalizedString
        UNEQUIPPING = LocalizedString.Create("UNEQUIPPING", "Unequipping..."),
        EVOLVE = LocalizedString.Create("EVOLVE", "EVOLVE"),
        BUYBACK_NOT_POSSIBLE = LocalizedString.Create("BUYBACK_NOT_POSSIBLE", "Buyback is not possible for this hero"),
        BUYBACK_NOT_AVAILABLE = LocalizedString.Create("BUYBACK_NOT_AVAILABLE", "Buyback is not available because this hero, or one of its evolutions, is in your inventory");

    /// <summary>Of the texts, by the number of buttons in the row.</summary>
    private static readonly float[] TextSizes = [20, 16, 14];

    // --- Rows of buttons, which hide when nothing is in them

    [Set] public required LayoutRect ButtonRows { get; init; }
    [Set] public required SceneObject ButtonsTop { get; init; }
    [Set] public required SceneObject ButtonsMiddle { get; init; }
    [Set] public required SceneObject ButtonsBottom { get; init; }

    [Set] public required DarkenButton PowerUpButton { get; init; }
    [Set] public required DarkenButton EvolveButton { get; init; }

    /// <summary>Shown while everything for it is there.</summary>
    [Set] public required SceneObject EvolveBadge { get; init; }

    [Set] public required Label EvolveButtonText { get; init; }
    [Set] public required DarkenButton AwakenButton { get; init; }

    /// <summary>Tells how often the hero could be awakened now.</summary>
    [Set] public required SceneObject AwakenBadge { get; init; }

    [Set] public required DarkenButton SwapButton { get; init; }
    [Set] public required DarkenButton UnequipButton { get; init; }
    [Set] public required DarkenButton SelectButton { get; init; }
    [Set] public required DarkenButton RemoveButton { get; init; }
    [Set] public required DarkenButton BuyBackButton { get; init; }
    [Set] public required AsyncImage BuyBackIcon { get; init; }
    [Set] public required Label BuyBackPrice { get; init; }

    /// <summary>Says why a hero can't be bought back.</summary>
    [Set] public required Label BuyBackText { get; init; }

    private (int Group, int Team) TeamPlace => (Model!.TeamGroupIndex, Model.TeamIndex);

    private void SetupButtons()
    {
        Setup(PowerUpButton, Fusion, OnPowerUpButtonPressed);
        Setup(EvolveButton, Evolution, OnEvolveButtonPressed);
        Setup(AwakenButton, HeroDetailsButtonLayout.Awaken, OnAwakenButtonPressed);
        Setup(SwapButton, SwapOutTeam | SwapWithCallback, OnSwapButtonPressed);
        Setup(BuyBackButton, BuyBack, hero => StartRoutine(BuyBackHero(hero)));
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
        EvolveButton.Disabled = Data.HeroEvolutionRecipes.GetValueOrDefault(hero.ConfigHeroId)?.Exists(static recipe =>
            Data.CraftingRecipes.GetValueOrDefault(recipe.CraftingRecipeId ?? "") is { } crafting && UnlockUtils.HandleGate(crafting.Gate2, forUnlock: false)) != true;
        EvolveBadge.Active = !EvolveButton.Disabled && hero.IsEvolvable;
        EvolveButtonText.Text = (string?)hero.ConfigHero.EvolveButtonTextOverride is { Length: > 0 } own ? own : $"{EVOLVE}";
        var awakenings = hero.HaveCurrencyToAwaken ? hero.PendingAwakeningCount() : 0;
        AwakenBadge.GetBelow<Label>(inactiveToo: true)!.Text = $"{awakenings}";
        AwakenBadge.Active = awakenings > 0;
        if (Model!.IsButtonLayoutSet(BuyBack)) ShowBuyBack(hero.ConfigHero);
        else BuyBackText.Object.Active = false;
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
                if (button.GetBelow<Label>(inactiveToo: true) is { } label) label.FontSize = TextSizes[Math.Clamp(count, 1, TextSizes.Length) - 1];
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

    private void OnEvolveButtonPressed(Profile.Hero hero)
    {
        Model!.OriginalHero = hero.Clone();
        SceneManager.Instance.PushScene(new HeroEvolutionSceneModel(hero.HeroId, PlaceOfCard()));
    }

    private void OnAwakenButtonPressed(Profile.Hero hero)
    {
        Model!.OriginalHero = hero.Clone();
        SceneManager.Instance.PushScene(new HeroAwakeningSceneModel(hero.Clone(), PlaceOfCard()));
    }

    /// <summary>Of a card that stands where the figure does. The page shows its front when the player comes back.</summary>
    private CardPlace PlaceOfCard()
    {
        Model!.Flipped.Remove(Model.HeroIndex);
        return CurrentItem!.FigurePlace;
    }

    private void OnSwapButtonPressed(Profile.Hero hero)
    {
        if (Model!.IsButtonLayoutSet(SwapWithCallback))
        {
            if (Model.SwapCallback is { } swap) swap(hero);
            else SceneManager.Instance.PopScene();
            return;
        }
        Model.RemoveFromStack = true;
        SceneManager.Instance.PushScene(NavigationUtil.Need("TeamCardSwapHeroes"));
    }

    // --- Buying a hero back

    private void ShowBuyBack(Config.Hero kind)
    {
        var tags = kind.BuybackGroupTags;
        var isPossible = tags is { Count: > 0 } && Player.HeroHistories?.GetValueOrDefault(kind.HeroId!) == Profile.HeroHistory.Owned;
        var isOwned = isPossible && Player.HeroesIter.Any(hero => hero.ConfigHero.BuybackGroupTags?.Overlaps(tags!) == true);
        BuyBackButton.Object.Active = isPossible;
        BuyBackText.Object.Active = !isPossible || isOwned;
        BuyBackText.Text = isPossible ? $"{BUYBACK_NOT_AVAILABLE}" : $"{BUYBACK_NOT_POSSIBLE}";
        if (!isPossible) return;
        BuyBackIcon.Setup(Data.Currencies[kind.BuybackCurrencyId!].Asset);
        BuyBackPrice.Text = Util.Format("{0:N0}", kind.BuybackCurrencyAmount);
        BuyBackButton.Disabled = isOwned || (Player.Currencies?.GetValueOrDefault(kind.BuybackCurrencyId!)?.Amount ?? 0) < kind.BuybackCurrencyAmount;
    }

    /// <summary>The hero comes back in a show, on a page of its own.</summary>
    private IEnumerator BuyBackHero(Profile.Hero hero)
    {
        using var blocked = BlockableEventSystem.Instance.SceneInputBlocker();
        if (CurrentItem!.IsFlipped) yield return Flip(CurrentItem!);
        var (place, asset, loader) = (CurrentItem!.FigurePlace, Data.Assets[Data.HeroSettings.HeroBuybackAnimationAssetId], new AssetLoader("CardCelebrationAsset"));
        loader.AddSync<ObjectTemplate>(asset);
        var response = ThriftServer.Instance.Send(new HeroBuybackRequest(hero.ConfigHeroId));
        yield return loader.WaitForLoad();
        yield return response;
        var bought = Player.Heroes![response.Payload!.HeroId];
        var show = new CardCelebrationModalModel { RevealFxAssetLoader = loader, Animation = loader.GetSync<ObjectTemplate>(asset)!, InputPlace = place, OutputPlace = place, AutoAnimateOnAppear = true };
        show.InputCards.AddRange([CardCelebrationModalModel.CardOf(hero), CardUtil.KeyForLoot(LootItemType.Currency, hero.ConfigHero.BuybackCurrencyId!, hero.ConfigHero.BuybackCurrencyAmount)]);
        show.OutputCards.Add(CardCelebrationModalModel.CardOf(bought));
        ModalManager.Instance.PushModal(show);
        SceneManager.Instance.PushScene(new HeroDetailsSceneModel { Heroes = [bought], ButtonLayout = Default | Sell, TeamGroupIndex = -1, TeamIndex = -1, DisallowEquippedSell = true }, forcePush: true);
    }

    // --- The team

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
