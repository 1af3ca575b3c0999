using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>The head of a section in lists of guild members.</summary>
public sealed class GuildSectionHeader : PoolableObject
{
    private Picture? _mark;

    /// <summary>The mark of a rank. Other sections show the picture of the template.</summary>
    [Set] public required AsyncImage Icon { get; init; }

    [Set] public required Label Text { get; init; }
    [Set] public required Label CountText { get; init; }
    [Set] public required DarkenButton DeclineAllButton { get; init; }

    public void Setup(GuildMemberTypeDisplay rank)
    {
        Icon.Setup(ConfigManager.Data.Assets.GetValueOrDefault(rank.IconAssetId));
        Show($"{rank.Display}", "");
    }

    public void Setup(string text, int count, Action declineAll)
    {
        Icon.Setup(null);
        Icon.Object.Need<Image>().Picture = _mark;
        Icon.Object.Need<Image>().Color = Color.White;
        Show(text, Util.Format("{0:N0}", count));
        DeclineAllButton.Object.Active = true;
        DeclineAllButton.Setup(_ => declineAll());
    }

    protected override void OnCreated()
    {
        _mark = Icon.Object.Need<Image>().Picture;
        base.OnCreated();
    }

    private void Show(string text, string count)
    {
        (Text.Text, CountText.Text) = (text, count);
        CountText.Object.Active = count != "";
        DeclineAllButton.Object.Active = false;
    }
}
