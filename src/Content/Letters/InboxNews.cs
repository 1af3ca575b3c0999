using QV.Config;

namespace QV.Content;

/// <summary>The news above the letters in the inbox.</summary>
public sealed class InboxNews : Chapter
{
    private const string Queen = "figures/enemies/moth_queen";

    public override void Write()
    {
        var banner = Add("inbox_masquerade", "banner", null,
            ("title", "The Moth Queen's Masquerade"), ("picture", AssetOf("pictures/packs/moth_masquerade")), ("figure", Queen), ("event", Festivals.Masquerade),
            ("soon", "The Masquerade begins in {0}"), ("left", "Masks are worn for another {0}"), ("over", "The Masquerade is over"), ("location", $"Leaderboard/{Leaderboards.Masquerade}"));
        var order = Add("inbox_order", "news", Treasures.IsFirstOrderOpen,
            ("title", "A Cord for the Curtain"), ("text", "The prop master is waiting"), ("icon", AssetOf("pictures/icons/items/catalysts/thread_gold")), ("location", $"Popup/{Treasures.OrderNews}"));
        Data.MessageCenterSettings = new(enabled: true, Text("Tonight"), banner) { MessageItems = [order], NewsRecipes = [Treasures.FirstOrder] };
    }

    private string Add(string id, string template, Gate2? gate, params (string Symbol, string Text)[] symbols)
    {
        AddTemplate(id, symbols);
        Data.TemplatePrefabs[id] = Members.Complete(new TemplatePrefab
        {
            TemplatePrefabId = id, AssetId = AssetOf($"templates/inbox/{template}"), TemplateIds = [id], Gate2 = gate,
            TemplatePrefetch = [.. symbols.Where(static symbol => symbol.Symbol is "picture" or "icon" or "figure")
                .Select(static symbol => new TemplatePrefetch(symbol.Symbol == "figure" ? TemplateSymbolType.Skeleton : TemplateSymbolType.Sprite, symbol.Text))],
        });
        return id;
    }
}
