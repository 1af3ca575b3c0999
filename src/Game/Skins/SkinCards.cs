using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Sets up the cards of skins in lists.</summary>
internal static class SkinCards
{
    private static readonly Color Locked = new(0.8f, 0.8f, 0.8f);

    /// <param name="isYou">Whether to show what the player owns, and how many shards of the others.</param>
    public static void Setup(ItemCard card, Skin skin, bool isYou, Action<Skin> press)
    {
        if (isYou)
        {
            foreach (var stats in card.Object.GetAllBelow<SkinCardStats>(inactiveToo: true)) stats.Show = true;
            if (!SkinUtil.IsOwned(skin))
                foreach (var avatar in card.Object.GetAllBelow<SkinCardAvatar>(inactiveToo: true)) avatar.SetColor(Locked);
            ((SkinCard)card).Setup(skin, card, showScrim: false);
        }
        card.Button.Setup(_ => press(skin));
    }
}
