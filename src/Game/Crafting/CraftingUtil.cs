using System.Collections;
using QV.Config;
using QV.Profile;
using QV.Protocol;
using Vantorial.Engine;

namespace QV;

/// <summary>Crafts recipes and shows the results.</summary>
public sealed class CraftingUtil : IStaticLocalizer
{
    private static readonly LocalizedString RecipeChanged = LocalizedString.CreateString("RECIPE CHANGED");
    private static readonly LocalizedString NotCraftable = LocalizedString.CreateString("This can't be made now. Please check again what it takes.");

    private static ModalManager Modals => ModalManager.Instance;

    /// <param name="button">Determines whether the recipe is in a modal. It may be destroyed before the response arrives.</param>
    public static void Craft(CraftingRecipe recipe, string? forcedIngredientId, Component button) =>
        SceneManager.Instance.StartRoutine(PerformCraft(recipe, forcedIngredientId, IsInModal(button), button.Object.GetAbove<CraftingFlight>()));

    /// <inheritdoc cref="Craft"/>
    public static void CraftAll(IReadOnlyList<CraftingRecipe> recipes, Component button)
    {
        if (recipes.Count > 0) SceneManager.Instance.StartRoutine(PerformCraftAll(recipes, IsInModal(button)));
    }

    private static bool IsInModal(Component component) => component.Object.GetAbove<IModalController>() is not null;

    private static IEnumerator PerformCraft(CraftingRecipe recipe, string? forcedIngredientId, bool isModal, CraftingFlight? flight)
    {
        if (flight is not null)
            using (BlockInput(isModal)) yield return flight.Play();
        var reveal = RevealOf(recipe);
        var ingredient = string.IsNullOrEmpty(forcedIngredientId) ? null : forcedIngredientId;
        var craft = ThriftServer.Instance.SendWithErrors(new ForgeCraftRequest(recipe.CraftingRecipeId!) { ForcedIngredientId = ingredient });
        yield return craft.Blocking();
        flight.Live()?.Reset();
        if (craft.Payload?.Rewards is not { } rewards)
        {
            yield return ExplainRefusal(craft.Error);
            yield break;
        }

        if (!isModal && Show(reveal)) yield break;
        if (recipe.Popup != CraftingRecipePopup.NoPopup) Modals.PushModal(Result(recipe, rewards, closesModals: isModal));
        else if (!isModal) SceneManager.Instance.RefreshAndShowDueModal(recipe);
    }

    private static IEnumerator PerformCraftAll(IReadOnlyList<CraftingRecipe> recipes, bool isModal)
    {
        var craft = ThriftServer.Instance.SendWithErrors(new ForgeCraftAllRequest([.. recipes.Select(static recipe => recipe.CraftingRecipeId!)]));
        yield return craft.Blocking();
        if (craft.Payload?.Rewards is not { } rewards)
        {
            yield return ExplainRefusal(craft.Error);
            yield break;
        }

        var shown = recipes.FirstOrDefault(static recipe => recipe.Popup != CraftingRecipePopup.NoPopup);
        if (shown is null && isModal) Modals.RefreshCurrentModal(recipes, force: true);
        else Modals.PushModal(Result(shown ?? recipes[0], rewards, closesModals: false));
    }

    /// <summary>The event of a recipe may end while its screen is open.</summary>
    private static IEnumerator ExplainRefusal(Error? error) => RefusedRequest.Explain(error, $"{RecipeChanged}", $"{NotCraftable}");

    private static InputBlocker BlockInput(bool isModal) =>
        isModal ? BlockableEventSystem.Instance.ModalInputBlocker() : BlockableEventSystem.Instance.SceneInputBlocker();

    private static HorizontalRewardsModel Result(CraftingRecipe recipe, List<Reward> rewards, bool closesModals) =>
        new($"{recipe.ResultTitle}", $"{recipe.ResultBody}", $"{recipe.ResultButton}", rewards) { OnConfirm = closesModals ? ClearModals : null };

    private static IEnumerator ClearModals()
    {
        Modals.ClearAllDismissibleModals();
        yield break;
    }

    /// <summary>
    /// Returns the automatic modal that shows the only result of a recipe itself, or null. Call it before the craft: a skin that the player has by
    /// then turns to dust, and so do its shards.
    /// </summary>
    private static ModalOrder? RevealOf(CraftingRecipe recipe) => recipe.HighlightedIds is not [var id] ? null : recipe.HighlightedTypes[0] switch
    {
        LootItemType.Crate => ModalOrder.Crates,
        LootItemType.InboxCampaign => ModalOrder.InboxCampaigns,
        LootItemType.Skin when HasSkin(id) => ModalOrder.AutoDust,
        LootItemType.Catalyst when HasSkin(ConfigManager.Data.Catalysts.GetValueOrDefault(id)?.SkinId) => ModalOrder.AutoDust,
        _ => null,
    };

    private static bool HasSkin(string? id) => ProfileManager.Player.Skins?.ContainsKey(id ?? "") == true;

    /// <summary>Opens an automatic modal if it is due.</summary>
    private static bool Show(ModalOrder? modal)
    {
        var screen = SceneManager.Instance.CurrentSceneModel;
        var models = AutomaticModals.Due(ModalMoment.Dismissed, screen, Modals.ModalStack).Where(due => due.Order == modal)
            .SelectMany(due => due.Create(screen)).ToList();
        Modals.PushModals(models);
        return models.Count > 0;
    }
}
