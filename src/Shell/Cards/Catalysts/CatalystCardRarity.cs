/*
 * Switches between the star row and the badge, depending on whether the catalyst is a skin shard.
 * A null catalyst counts as no shard and gets a row without stars.
 */
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows stars, or the grade badge for skin shards.</summary>
public sealed class CatalystCardRarity : CatalystCardElement
{
    [Set] public required SceneObject StarRarity { get; init; }
    [Set] public required AsyncImage GemRarity { get; init; }

    public override void Setup(Catalyst? catalyst, Component source, double amount, long requiredAmount, Color scrimColor)
    {
        var isShard = catalyst?.IsSkinShard == true;
        (StarRarity.Active, GemRarity.Object.Active) = (!isShard, isShard);
        // Rarity 3 activates the first three children of the row. For shards this runs on the
        // inactive row.
        new CardRarity(StarRarity).UpdateWithRarity(catalyst?.RarityId ?? 0, scrimColor);
        if (isShard)
            GemRarity.Setup(
                ConfigManager.Data.Assets.GetValueOrDefault(ConfigManager.Data.Grades?.GetValueOrDefault(catalyst!.GradeId)?.GradeWithBackgroundAssetId ?? ""));
    }
}
