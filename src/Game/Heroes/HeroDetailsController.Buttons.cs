using System.Collections;
using QV.Config;
using QV.Profile;
using QV.Protocol;
using QV.Protocol.GuildWar;
using QV.Wire;
using Vantorial.Engine;
using static QV.HeroDetailsButtonLayout;

namespace QV;

/// <summary>The buttons for the hero on the current page.</summary>
public sealed partial class HeroDetailsController
{
    private static readonly LocalizedString
        UNEQUIPPING = LocalizedString.Create("UNEQUIPPING", "Unequipping..."),
        EQUIPPING = LocalizedString.Create("EQUIPPING", "Equipping..."),
        EVOLVE = LocalizedString.Create("EVOLVE", "EVOLVE"),
        NOT_SELLABLE = LocalizedString.Create("HERO_DETAILS_NOT_SELLABLE", "Heroes of a team can't be sold"),
        BUYBACK_NOT_POSSIBLE = LocalizedString.Create("BUYBACK_NOT_POSSIBLE", "Buyback is not possible for this hero"),
        BUYBACK_NOT_AVAILABLE = LocalizedString.Create("BUYBACK_NOT_AVAILABLE",
            "Buyback is not available because this hero, or one of its evolutions, is in your inventory"),
        ReturnsAtFirstLevel = LocalizedString.CreateString("Returns at level 1");

    private static readonly Color Unaffordable = new(0.5f, 0.5f, 0.5f);

    /// <summary>The font size of the labels, by the number of buttons in the row.</summary>
    private static readonly float[] TextSizes = [20, 16, 14];

    // --- Rows of buttons, which hide when nothing is in them

    [Set] public required LayoutRect ButtonRows { get; init; }
    [Set] public required SceneObject ButtonsTop { get; init; }
    [Set] public required SceneObject ButtonsMiddle { get; init; }
    [Set] public required SceneObject ButtonsBottom { get; init; }

    [Set] public required DarkenButton PowerUpButton { get; init; }
    [Set] public required DarkenButton EvolveButton { get; init; }

    /// <summary>Shown while the player has all ingredients.</summary>
    [Set] public required SceneObject EvolveBadge { get; init; }

    [Set] public required Label EvolveButtonText { get; init; }
    [Set] public required DarkenButton AwakenButton { get; init; }

    /// <summary>Grey while the player lacks the currency.</summary>
    [Set] public required Image AwakenBadge { get; init; }

    /// <summary>Shows how often the hero can be awakened.</summary>
    [Set] public required Label AwakenCountText { get; init; }

    /// <summary>Opens the skins of the player's own hero. It is beside the figure.</summary>
    [Set] public required DarkenButton SkinButton { get; init; }

    /// <summary>Shown while one of the skins can be crafted.</summary>
    [Set] public required SceneObject SkinBadge { get; init; }

    /// <summary>Opens the skins of any other hero.</summary>
    [Set] public required DarkenButton ViewAllSkinsButton { get; init; }

    /// <summary>Points at the power-up button when the tutorial wants it to be pressed.</summary>
    [Set] public required SceneObject PowerUpHighlight { get; init; }

    [Set] public required DarkenButton SwapButton { get; init; }
    [Set] public required DarkenButton UnequipButton { get; init; }
    [Set] public required DarkenButton SellButton { get; init; }
    [Set] public required AsyncImage SellIcon { get; init; }
    [Set] public required Label SellPrice { get; init; }
    [Set] public required DarkenButton SelectButton { get; init; }
    [Set] public required DarkenButton RemoveButton { get; init; }
    [Set] public required DarkenButton BuyBackButton { get; init; }
    [Set] public required AsyncImage BuyBackIcon { get; init; }
    [Set] public required Label BuyBackPrice { get; init; }

    /// <summary>Explains why a hero can't be sold or bought back, or what the player gets back.</summary>
    [Set] public required Label ReasonText { get; init; }

    private void SetupButtons()
    {
        Setup(PowerUpButton, Fusion, OnPowerUpButtonPressed);
        Setup(EvolveButton, Evolution, OnEvolveButtonPressed);
        Setup(AwakenButton, HeroDetailsButtonLayout.Awaken, OnAwakenButtonPressed);
        Setup(SkinButton, HeroDetailsButtonLayout.Skin, OnSkinButtonPressed);
        Setup(ViewAllSkinsButton, ViewAllSkins, OnSkinButtonPressed);
        Setup(SwapButton, SwapOutTeam | SwapWithCallback, Model.IsButtonLayoutSet(SwapWithCallback) ? OnSwapWithCallbackPressed : OnSwapOutTeamButtonPressed);
        Setup(UnequipButton, UnequipHero, hero => StartRoutine(OnUnequipButtonPressed(hero)));
        Setup(SellButton, Sell, OnSellButtonPressed);
        Setup(BuyBackButton, BuyBack, hero => StartRoutine(OnBuyBackButtonPressed(hero)));
        Setup(SelectButton, SelectEquipHero | SelectHero | SelectDefenseHero | SelectFeaturedHero,
            Model.IsButtonLayoutSet(SelectEquipHero) ? OnSelectEquipButtonPressed
            : Model.IsButtonLayoutSet(SelectHero) ? OnSelectHeroButtonPressed
            : Model.IsButtonLayoutSet(SelectDefenseHero) ? OnSelectDefenseHeroButtonPressed
            : OnSelectFeaturedHeroButtonPressed);
        Setup(RemoveButton, RemoveHero, OnRemoveHeroButtonPressed);
    }

    private void Setup(DarkenButton button, HeroDetailsButtonLayout layout, Action<Profile.Hero> pressed)
    {
        button.Object.Active = Model.IsButtonLayoutSet(layout);
        button.Setup(_ => pressed(Model.CurrentHero!));
    }

    private void UpdateButtonsForHero(Profile.Hero hero)
    {
        PowerUpButton.Disabled = hero.Level >= hero.ConfigHero.LevelMax;
        SwapButton.Disabled = Model.IsDefenseTeam && Player.GuildWarDefenderTeamInfo?.IsHeroEquipped(hero) != true;
        EvolveButton.Disabled = Data.HeroEvolutionRecipes.GetValueOrDefault(hero.ConfigHeroId)?.Exists(static recipe =>
            Data.CraftingRecipes.GetValueOrDefault(recipe.CraftingRecipeId ?? "") is { } crafting && UnlockUtils.HandleGate(crafting.Gate2, forUnlock: false))
            != true;
        EvolveBadge.Active = !EvolveButton.Disabled && hero.IsEvolvable;
        EvolveButtonText.Text = (string?)hero.ConfigHero.EvolveButtonTextOverride is { Length: > 0 } own ? own : $"{EVOLVE}";
        var awakenings = hero.PendingAwakeningCount();
        AwakenBadge.Object.Active = awakenings > 0;
        AwakenCountText.Text = Util.Format("{0:N0}", awakenings);
        AwakenBadge.Color = hero.HaveCurrencyToAwaken ? Color.White : Unaffordable;
        ShowSkinButtons(hero);
        PowerUpHighlight.Active =
            TutorialManager.Instance.IsTutorialState(Config_TutorialConstants.fusion_1_upgrade, Config_TutorialConstants.herodetails_2_highlight)
            && !PowerUpButton.Disabled && !LeaderLesson.IsActive;
        ReasonText.Object.Active = false;
        if (Model.IsButtonLayoutSet(Sell)) ShowSell(hero);
        if (Model.IsButtonLayoutSet(BuyBack)) ShowBuyBack(hero.ConfigHero);
        ArrangeButtons();
    }

    /// <summary>Hides empty rows, and moves the card and the picture behind it above the others.</summary>
    private void ArrangeButtons()
    {
        foreach (var row in new[] { ButtonsTop, ButtonsMiddle, ButtonsBottom })
        {
            var count = row.Children.Count(static button => button.Active);
            row.Active = count > 0;
            foreach (var button in row.Children)
                if (button != ReasonText.Object && button.GetBelow<Label>(inactiveToo: true) is { } label)
                    label.FontSize = TextSizes[Math.Clamp(count, 1, TextSizes.Length) - 1];
        }
        World.Layout.Rebuild(ButtonRows);
        var height = ButtonRows.Height;
        Stage.OffsetMin = new(0, height > 0 ? height + 2 * Margin : Margin);
        Backdrop.AnchoredPosition = new(0, Math.Max(0, height - OneRow));
    }

    /// <summary>Keeps a copy of the hero, to show its gains when the player returns.</summary>
    private void OnPowerUpButtonPressed(Profile.Hero hero)
    {
        Model.OriginalHero = hero.Clone();
        SceneManager.Instance.PushScene(HeroPowerupModel.ModelWithHero(hero));
    }

    private void OnEvolveButtonPressed(Profile.Hero hero)
    {
        Model.OriginalHero = hero.Clone();
        SceneManager.Instance.PushScene(new HeroEvolutionSceneModel(hero.HeroId, PlaceOfCard()));
    }

    private void OnAwakenButtonPressed(Profile.Hero hero)
    {
        Model.OriginalHero = hero.Clone();
        SceneManager.Instance.PushScene(new HeroAwakeningSceneModel(hero.Clone(), PlaceOfCard()));
    }

    private void ShowSkinButtons(Profile.Hero hero)
    {
        var skins = Player.ClearsSkinConditions ? SkinUtil.SkinsForHero(hero.ConfigHeroId).ToList() : [];
        var (model, isOwn) = (Model, Model.IsButtonLayoutSet(HeroDetailsButtonLayout.Skin));
        // It would cover the texts on the back of the card.
        SkinButton.Object.Active = skins.Count > 0 && isOwn && !model.HeroFlipped.Contains(hero.HeroId);
        SkinBadge.Active = skins.Exists(SkinUtil.IsCraftable);
        ViewAllSkinsButton.Object.Active = skins.Count > 0 && !isOwn && model.IsButtonLayoutSet(ViewAllSkins);
    }

    private void OnSkinButtonPressed(Profile.Hero hero)
    {
        Model.OriginalHero = hero.Clone();
        SceneManager.Instance.PushScene(SkinDetailsListSceneModel.ModelSkinDetailsList(SkinUtil.SkinsForHero(hero.ConfigHeroId), hero, Model.OwnedHeroes));
    }

    /// <summary>Returns the place where celebrations end. The page shows its front when the player returns.</summary>
    private CardPlace PlaceOfCard()
    {
        Model.HeroFlipped.Remove(Model.CurrentHero!.HeroId);
        return CurrentItem!.FigurePlace;
    }

    private void OnSwapWithCallbackPressed(Profile.Hero hero)
    {
        if (Model.SwapCallback is { } swap) swap(hero);
        else SceneManager.Instance.PopScene();
    }

    private void OnSwapOutTeamButtonPressed(Profile.Hero hero)
    {
        Model.RemoveFromStack = true;
        // The screen changes the default team.
        var (group, team) = (UIPreferences.Instance.DefaultTeamGroupIndex, UIPreferences.Instance.DefaultTeamIndex) = (Model.TeamGroupIndex, Model.TeamIndex);
        SceneManager.Instance.PushScene(new TeamCardSwapModel(TeamCardSwapModel.SwapMode.Hero, TeamUtil.Instance.GetPosition(group, team, hero), hero.HeroId)
        {
            Helper = Model.Helper, Scrolls = Model.Scrolls, SituationProvider = Model.SituationProvider, PvpActivity = Model.PvpActivity,
        });
    }

    // --- Selling a hero, and buying it back

    private void OnSellButtonPressed(Profile.Hero hero) =>
        SceneManager.Instance.PushScene(SellSelectionModel.ModelWithHero(hero, sold: () => Model.RemoveFromStack = true));

    /// <summary>The player can't sell the last hero.</summary>
    private void ShowSell(Profile.Hero hero)
    {
        var isKept = Model.DisallowEquippedSell
            && TeamUtil.Instance.TeamGroupList.Exists(group => group.Teams.Exists(team => team.HeroIds.Contains(hero.HeroId)));
        SellButton.Object.Active = !isKept;
        if (isKept) Explain(NOT_SELLABLE);
        SellIcon.Setup(hero.ConfigHero.SellCurrency.Asset);
        SellPrice.Text = Util.Format("{0:N0}", hero.Sell);
        SellButton.Disabled = (Player.Heroes?.Count ?? 0) < 2;
    }

    private void Explain(LocalizedString reason)
    {
        ReasonText.Object.Active = true;
        ReasonText.Text = $"{reason}";
    }

    private void ShowBuyBack(Config.Hero hero)
    {
        var buyback = Player.GetBuyback(hero);
        BuyBackButton.Object.Active = buyback != HeroBuyback.NotPossible;
        Explain(buyback switch
        {
            HeroBuyback.NotPossible => BUYBACK_NOT_POSSIBLE,
            HeroBuyback.NotAvailable => BUYBACK_NOT_AVAILABLE,
            _ => ReturnsAtFirstLevel,
        });
        if (buyback == HeroBuyback.NotPossible) return;
        BuyBackIcon.Setup(Data.Currencies[hero.BuybackCurrencyId!].Asset);
        BuyBackPrice.Text = Util.Format("{0:N0}", hero.BuybackCurrencyAmount);
        BuyBackButton.Disabled = buyback != HeroBuyback.Available || !PlayerUtils.Has(hero.BuybackCurrencyId!, hero.BuybackCurrencyAmount);
    }

    /// <summary>Follows the player's balance while the page is open.</summary>
    private void OnProfileUpdated(Player changes)
    {
        if (changes.Currencies is not null && SceneModel is HeroDetailsSceneModel { CurrentHero: { } hero } model && model.IsButtonLayoutSet(BuyBack))
            ShowBuyBack(hero.ConfigHero);
    }

    /// <summary>A celebration leads to the hero's new page.</summary>
    private IEnumerator OnBuyBackButtonPressed(Profile.Hero hero)
    {
        using var blocked = BlockableEventSystem.Instance.SceneInputBlocker();
        if (CurrentItem!.IsFlipped) yield return FlipCard(CurrentItem!);
        var place = CurrentItem!.FigurePlace;
        var asset = Data.Assets[Data.HeroSettings.HeroBuybackAnimationAssetId];
        var loader = new AssetLoader("CardCelebrationAsset");
        loader.AddSync<ObjectTemplate>(asset);
        var response = ThriftServer.Instance.SendWithErrors(new HeroBuybackRequest(hero.ConfigHeroId));
        yield return loader.WaitForLoad();
        yield return response.Blocking();
        if (response.Error is { } error) yield return RefusedRequest.Explain(error);
        if (response.Payload is not { } answer)
        {
            loader.ReleaseAll();
            UpdateHero(hero);
            yield break;
        }
        var bought = Player.Heroes![answer.HeroId];
        var show = new CardCelebrationModalModel
        {
            RevealFxAssetLoader = loader,
            Animation = loader.GetSync<ObjectTemplate>(asset)!,
            InputPlace = place,
            OutputPlace = place,
            AutoAnimateOnAppear = true
        };
        show.InputCards.AddRange([CardCelebrationModalModel.CardOf(hero),
            CardUtil.KeyForLoot(LootItemType.Currency, hero.ConfigHero.BuybackCurrencyId!, hero.ConfigHero.BuybackCurrencyAmount)]);
        show.OutputCards.Add(CardCelebrationModalModel.CardOf(bought));
        show.CardPositionSizes.Add(CardPlace.Of(BuyBackButton.Rect));
        ModalManager.Instance.PushModal(show);
        SceneManager.Instance.PushScene(new HeroDetailsSceneModel
        {
            Heroes = [bought], ButtonLayout = HeroDetailsSceneModel.DefaultButtonLayout | Sell,
            TeamGroupIndex = -1, TeamIndex = -1, DisallowEquippedSell = true
        }, forcePush: true);
    }

    // --- The team

    private IEnumerator OnUnequipButtonPressed(Profile.Hero hero)
    {
        var (group, team) = (Model.TeamGroupIndex, Model.TeamIndex);
        if (TeamUtil.Instance.GetPosition(group, team, hero) is >= 0 and var position) TeamUtil.Instance.UnequipHero(group, team, position);
        if (TeamUtil.Instance.SyncServerIfNeeded() is { } response) yield return response.Blocking($"{UNEQUIPPING}");
        SceneManager.Instance.PopScene();
    }

    private void OnSelectHeroButtonPressed(Profile.Hero hero)
    {
        Model.SelectCallback?.Invoke(hero);
        SceneManager.Instance.PopScene();
    }

    private void OnRemoveHeroButtonPressed(Profile.Hero hero)
    {
        Model.RemoveCallback?.Invoke(hero);
        SceneManager.Instance.PopScene();
    }

    // A hero that is already in another slot of the same list changes places.

    private void OnSelectEquipButtonPressed(Profile.Hero hero)
    {
        TeamUtil.Instance.PutHero(Model.TeamGroupIndex, Model.TeamIndex, Model.TeamPosition, hero);
        OnSelectHeroButtonPressed(hero);
    }

    private void OnSelectDefenseHeroButtonPressed(Profile.Hero hero)
    {
        var (heroes, relics) = DefenderLists.OfPlayer();
        TeamUtil.PutInPlace(heroes, Model.TeamPosition, hero.HeroId);
        StartRoutine(Equip(hero, new GuildWarSetTeamRequest(heroes, relics), () => Analytics.Instance.GuildWarSetTeam(heroes, relics)));
    }

    private void OnSelectFeaturedHeroButtonPressed(Profile.Hero hero)
    {
        var featured = Player.FeaturedHeroes?.ToList() ?? [];
        TeamUtil.PutInPlace(featured, Model.TeamPosition, hero.HeroId);
        StartRoutine(Equip(hero, new FeaturedHeroesEquipRequest(featured)));
    }

    private IEnumerator Equip<T>(Profile.Hero hero, IRequest<T> request, Action? done = null) where T : Record, new()
    {
        Model.SelectCallback?.Invoke(hero);
        var response = ThriftServer.Instance.SendWithErrors(request);
        yield return response.Blocking($"{EQUIPPING}");
        if (response.Error is { } error) yield return RefusedRequest.Explain(error);
        if (response.Payload is not null) done?.Invoke();
        SceneManager.Instance.PopScene();
    }
}
