using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows how many attacks the player has left in a match, with the picture of the season.</summary>
public sealed class GuildWarAttacks : Component
{
    [Set] public required AsyncImage Picture { get; init; }
    [Set] public required Label Amount { get; init; }

    public void Show(GuildWarActivity season, int left)
    {
        Picture.Setup(ConfigManager.Data.Assets.GetValueOrDefault(season.AttackImageAssetId));
        Amount.Text = Util.Format("{0}/{1}", left, season.AttacksPerMatch);
    }
}
