using QV.Config;

namespace QV.Content;

/// <summary>The subscription: its levels, what they bring, and the notices about it.</summary>
public sealed class Vip : Chapter
{
    private const string Banner = "templates/vip/banner", Benefits = "templates/vip/benefits", Message = "templates/vip/message", Row = "templates/inbox/vip", Picture = "pictures/packs/royal_box";

    public override void Write()
    {
        foreach (var view in new[] { Banner, Benefits, Message, Row }) Data.Assets[view] = Members.Complete(new Asset { AssetId = view, AssetPath = view, AssetType = AssetType.Prefab });
        Level(0, ("The Royal Box shop", "shop"), ("Friends rest half as long", "friends"), ("One free draw after a big power-up", "gift"));
        Level(100, ("One more team", "heroes"), ("Everything before", "crown"));
        Level(300, ("One more group of teams", "flag"), ("Everything before", "crown"));
        Level(800, ("Another team", "heroes"), ("Everything before", "crown"));
        Level(2000, ("Another group of teams", "flag"), ("A chair with your name on it", "star_outline"));
        (Data.VipLevelCurve[1].AdditionalTeams, Data.VipLevelCurve[3].AdditionalTeams) = (1, 1);
        (Data.VipLevelCurve[2].AdditionalGroups, Data.VipLevelCurve[4].AdditionalGroups) = (1, 1);

        Data.VipSettings = Members.Complete(new VipSettings
        {
            VipXpCurrencyId = Currencies.Applause, VipSocialRestingImproveScale = 2, VipRaidBossShareCooldownImproveScale = 2, VipTextColorHex = "#dcb0ff", VipBenefitsListAssetId = Benefits,
            VipActivePrefabId = View("vip_active", Banner, ("title", "Your seat is warm"), ("text", "You are on level {vip.level}, and the shop is open."), ("trial", "")),
            VipNonActivePrefabId = View("vip_lapsed", Banner, ("title", "A seat in the Royal Box"), ("text", "Its guests are our VIPs. They have a shop that nobody else can see."), ("trial", "TRY IT FOR 3 DAYS")),
            VipExclusiveModalPrefab = View("vip_exclusive", Message, ("title", "For the Royal Box"), ("text", "{vip.exclusive.item.display} is for guests with a seat there."), ("sells", "yes")),
            // It leads to the page that explains the levels, since a new subscription begins with the first ones.
            VipLowLevelModalPrefab = View("vip_low_level", Message, ("title", "A little more applause"), ("text", "This takes level {vip.exclusive.item.display} in the Royal Box."), ("sells", "")),
            VipLevelUpModalPrefab = View("vip_level_up", Message, ("title", "Bravo!"), ("text", "The house applauds. You have reached level {vip.level} in the Royal Box."), ("sells", "yes")),
            VipActivatedModalPrefab = View("vip_activated", Message, ("title", "Welcome to the Royal Box"), ("text", "Your name is on the door."), ("sells", "yes")),
            VipTrialModalPrefab = View("vip_trial", Message, ("title", "Welcome to the Royal Box"), ("text", "It is yours for three days. Don't let the marshal sit down."), ("sells", "yes")),
            InboxActivatePrefab = View("vip_inbox", Row, ("title", "A seat in the Royal Box"), ("text", "Yours for three days"), ("button", "TRY")),
            InboxLapsedPrefab = View("vip_inbox_lapsed", Row, ("title", "Your seat is cold"), ("text", "The Royal Box is open"), ("button", "RENEW")),
        });
        Rules.VipTrialDays = 3;
    }

    /// <param name="applause">The experience at which the level begins.</param>
    /// <param name="benefits">At most three, with their icons.</param>
    private void Level(int applause, params (string Text, string Icon)[] benefits)
    {
        var rows = new[] { "first", "second", "third" }.Zip([.. benefits, ("", ""), ("", "")]);
        var level = Data.VipLevelCurve.Count + 1;
        Data.VipLevelCurve.Add(new(level, applause));
        var template = AddTemplate($"vip_level_{level}", [.. rows.SelectMany(row => new[] { (row.First, row.Second.Item1), ($"{row.First}Icon", row.Second.Item2 == "" ? "" : AssetOf($"pictures/icons/{row.Second.Item2}")) })]);
        Data.VipBenefitDisplays.Add(new(template, level, [template]));
    }

    private string View(string id, string view, params (string, string)[] symbols)
    {
        AddTemplate(id, [.. symbols, ("picture", AssetOf(Picture))]);
        Data.VipPrefabs[id] = new(id, view, [id]) { TemplatePrefetch = [new(TemplateSymbolType.Sprite, Picture)] };
        return id;
    }
}
