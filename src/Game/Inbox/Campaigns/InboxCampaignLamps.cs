using System.Numerics;
using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows each gift of a campaign as a lamp on a string. Those of claimed gifts are lit, those of greater gifts are stars.</summary>
public sealed class InboxCampaignLamps : InboxCampaignPlayerElement
{
    private const int MaxOnOneString = 14, OnEachString = 10;

    /// <summary>How far a string hangs through, and the distance between two of them.</summary>
    private const float Sag = 17, StringHeight = 46;

    private static readonly Vector2 LampSize = new(16, 20), StarSize = new(24, 24), LonelySize = new(72, 90);

    private SceneObject? _latest;

    /// <summary>The numbers of the greater gifts: "&lt;3,7&gt;".</summary>
    [Set, TemplateSymbol(TemplateSymbolType.InboxCampaignClaimIndexList)] public string Stars { get; set; } = "";

    [Set] public required Picture Lamp { get; init; }
    [Set] public required Picture LitLamp { get; init; }
    [Set] public required Picture Star { get; init; }
    [Set] public required Picture LitStar { get; init; }
    [Set] public required Picture Rope { get; init; }

    public override void Setup(AssetLoader? assetLoader, InboxCampaign campaign, Player player, Component source, ITemplateSource view)
    {
        Object.Transform.DestroyChildren();
        var claims = campaign.GetClaimIndex(player);
        if (campaign.IsUnlimited)
        {
            _latest = Add(LitLamp, Rect.Size / 2 - new Vector2(0, 12), LonelySize);
            return;
        }
        var stars = TemplateUtilities.StringToIntList(view.Value(Stars));
        var perString = campaign.TotalClaims <= MaxOnOneString ? campaign.TotalClaims : OnEachString;
        var strings = (campaign.TotalClaims + perString - 1) / perString;
        for (var row = 0; row < strings; row++)
        {
            var top = (Rect.Height - strings * StringHeight) / 2 + row * StringHeight;
            Add(Rope, new(Rect.Width / 2, top + Sag / 2), new(Rect.Width, Sag));
            for (var place = 0; place < perString && row * perString + place < campaign.TotalClaims; place++)
            {
                var (number, along) = (row * perString + place + 1, (place + 0.5f) / perString);
                var (isStar, isLit) = (stars.Contains(number), number <= claims);
                var at = new Vector2(along * Rect.Width, top + 4 * Sag * along * (1 - along));
                var size = isStar ? StarSize : LampSize;
                var lamp = Add(isStar ? isLit ? LitStar : Star : isLit ? LitLamp : Lamp, at + new Vector2(0, size.Y / 2 - 2), size);
                if (number == claims) _latest = lamp;
            }
        }
    }

    /// <summary>Lights the lamp of the latest gift.</summary>
    public void LightUp() => _latest.Live()?.PopUp();

    /// <param name="middle">From the upper left corner.</param>
    private SceneObject Add(Picture picture, Vector2 middle, Vector2 size)
    {
        var image = new SceneObject("lamp", Object, layout: true).Add(new Image { Picture = picture });
        image.Rect.SetInsetAndSize(middle.X - size.X / 2, middle.Y - size.Y / 2, size.X, size.Y);
        return image.Object;
    }
}
