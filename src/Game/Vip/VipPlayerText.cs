using Vantorial.Engine;

namespace QV;

/// <summary>Fills the label beside it: "{vip.xpText} of {vip.xpTextMax}", "Level {vip.level}".</summary>
public sealed class VipPlayerText : VipPlayerElement
{
    private CardText? _text;

    public override void Setup(AssetLoader? assetLoader, Profile.Player player, Component source, ITemplateSource view)
    {
        // The longer name comes first, since it begins with the shorter one.
        _text ??= new(Object.Need<Label>(), "vip.xpTextMax", "vip.xpText", "vip.level");
        _text.Show(Util.Format("{0:N0}", player.GetVipXpToNextVipLevel()), Util.Format("{0:N0}", player.GetVipXp()), player.GetVipLevelDisplay());
    }
}
