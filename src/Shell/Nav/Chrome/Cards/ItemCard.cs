using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>A thing that one can have, on a card that lists use again: its picture, and how much of it there is.</summary>
public abstract class ItemCard : PoolableObject
{
    protected static readonly Color ScrimColor = new(0.5f, 0.5f, 0.5f);

    public DarkenButton Button => Object.Need<DarkenButton>();

    private AsyncImage Picture => Object.GetBelow<AsyncImage>(inactiveToo: true)!;
    private Label Amount => Object.GetBelow<Label>(inactiveToo: true)!;

    public override void ResetForPool()
    {
        Button.Reset();
        Picture.Reset();
        Amount.Text = "";
    }

    /// <param name="showScrim">Darker, for what can't be chosen.</param>
    protected void Show(string? assetId, string amount, bool showScrim)
    {
        Show(amount, showScrim);
        Picture.Setup(assetId is null ? null : ConfigManager.Data.Assets.GetValueOrDefault(assetId));
    }

    protected void ShowHero(string heroAssetId, string amount, bool showScrim)
    {
        Show(amount, showScrim);
        var asset = ConfigManager.Data.HeroAssets.GetValueOrDefault(heroAssetId);
        Picture.Setup(asset?.BundleId, asset?.GetPortraitAssetPath());
    }

    protected static string AmountText(double amount) => Util.Format("{0:+}", amount);

    private void Show(string amount, bool showScrim)
    {
        Amount.Text = amount;
        Picture.SetStartingColor(showScrim ? ScrimColor : Color.White);
    }
}
