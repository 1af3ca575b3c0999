using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>Fills the label beside it with numbers about a group: "{lootbox.group.remaining} of {lootbox.group.total}".</summary>
public sealed class BoxGroupText : BoxGroupElement
{
    private CardText? _text;

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        _text ??= new(Object.Need<Label>(), "lootbox.group.display", "lootbox.group.used", "lootbox.group.remaining", "lootbox.group.total",
            "lootbox.group.percent.used", "lootbox.group.percent.remaining", "lootbox.group.percent.odds", "lootbox.group.mult.odds");
        base.Setup(assetLoader, view, source);
    }

    protected override void Show(LootBoxGroup group, LootBoxInfo box, ITemplateSource view)
    {
        var id = group.LootBoxGroupId;
        _text!.Show($"{group.Display}", box.Used(id), box.Remaining(id), box.Total(id), Percent(box.FractionUsed(id)),
            Percent(box.FractionRemaining(id)), Percent(box.FractionOdds(id)), (long)Math.Round(box.MultiplesOdds(id)));

        static string Percent(float fraction) => Util.Format("{0:%}", fraction);
    }

    protected override void Clear() => Object.Need<Label>().Text = "";
}
