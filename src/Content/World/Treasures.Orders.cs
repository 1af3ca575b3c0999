using QV.Config;
using Loot = QV.Config.LootItemType;

namespace QV.Content;

/// <summary>
/// The prop master's orders. Each can be crafted once, and the next one follows. The main menu shows the current order, and a message appears when the
/// player has everything for it.
/// </summary>
public sealed partial class Treasures
{
    public const string FirstOrder = "order_cord", OrderNews = "order_news";

    private const string Cord = FirstOrder, Spectacles = "order_spectacles", Strings = "order_strings", Companion = "order_companion", OrderMessage = "order_ready";

    private static readonly (string Symbol, string Text)[] Panels = [("orders", $"{Cord},{Spectacles},{Strings},{Companion}"), ("panels", "")];

    /// <summary>The symbols of the view that shows the current order.</summary>
    public static (string Symbol, string Text)[] OrderSymbols => [.. Panels, ("first", Cord), ("second", Spectacles), ("third", Strings), ("fourth", Companion), ("message", OrderMessage)];

    /// <summary>Whether an order is left. New players don't have the materials yet.</summary>
    public static Gate2 HasOrder => Gate2Helpers.AndGate(new() { Rank = new() { Show = 3 } }, While(Companion, CraftingRecipeGateMode.NotCrafted));

    /// <summary>Whether the player can work on the first order.</summary>
    public static Gate2 IsFirstOrderOpen => Gate2Helpers.AndGate(new() { Rank = new() { Show = 3 } }, While(Cord, CraftingRecipeGateMode.NotCrafted));

    private void WriteOrders()
    {
        AssetOf("templates/items/order");
        Order(Cord, "A Cord for the Curtain", "It came down in the love scene.", (Loot.Currency, Currencies.Gems, 15), (Loot.Catalyst, Silk, 4), (Loot.Currency, Currencies.Gold, 500)).Gate2 =
            new() { Rank = new() { Show = 3 } };
        Order(Spectacles, "Spectacles for the Prompter", "He has been reading from the wrong play since autumn.", (Loot.Scroll, "scroll_crown", 3), (Loot.Catalyst, Glue, 3), (Loot.Catalyst, Glass, 4)).Gate2 = While(Cord, CraftingRecipeGateMode.Crafted);
        Order(Strings, "New Strings for the Puppets", "The old ones have joined the orchestra.", (Loot.Relic, "puppet_cross", 1), (Loot.Catalyst, GoldThread, 2), (Loot.Catalyst, Opal, 1), (Loot.Currency, Currencies.Gold, 4_000)).Gate2 = While(Spectacles, CraftingRecipeGateMode.Crafted);
        Order(Companion, "A Friend in the Wings", "He has been waiting for his cue since the first rehearsal.", (Loot.Hero, "r4_earth_elder", 1), (Loot.Catalyst, GoldThread, 5), (Loot.Catalyst, Opal, 5), (Loot.Currency, Currencies.Gold, 20_000)).Gate2 = While(Strings, CraftingRecipeGateMode.Crafted);

        AddMessage(OrderMessage, "All there!", "The prop master has counted twice.");
        AddMessage(OrderNews, "For the prop master", "The prop master is waiting");
    }

    /// <summary>Adds a message that shows the current order.</summary>
    private void AddMessage(string id, string title, string text)
    {
        var picture = AssetOf("pictures/packs/sunrise_trunk");
        AddTemplate(id, [.. Panels, ("picture", picture), ("title", title), ("text", text)]);
        Data.PopupMessages[id] = Members.Complete(new PopupMessage
        {
            PopupMessageId = id, DisplayOrder = Data.PopupMessages.Count, Gate2 = new() { Disabled = new() }, AssetId = AssetOf("templates/messages/order"), TemplateIds = [id],
            TemplatePrefetch = [new(TemplateSymbolType.Sprite, picture)],
        });
    }

    private CraftingRecipe Order(string id, string name, string result, (Loot, string, int) made, params (Loot, string, int)[] ingredients)
    {
        var recipe = Data.CraftingRecipes[id] = Recipe(name, result, ingredients, made);
        recipe.CraftingRecipeType = CraftingRecipeType.ConsumeOnce;
        return recipe;
    }

    private static Gate2 While(string recipe, CraftingRecipeGateMode state) => new() { CraftingRecipe = new([recipe], state) };
}
