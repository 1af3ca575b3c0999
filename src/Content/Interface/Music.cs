using QV.Config;

namespace QV.Content;

/// <summary>The music of each screen.</summary>
public sealed class Music : Chapter
{
    public const string Home = "menu", Boss = "boss", Raid = "raid";

    public override void Write()
    {
        foreach (var track in new[] { "title", Home, "map", "shop", "guild", "battle_1", "battle_2", "tide_pool", "thorn_garden", "attic_of_stars", "grand_theatre", Boss, Raid, "victory", "victory_loop", "defeat", "defeat_loop", "reveal", "reveal_loop" })
            Data.MusicAssets[track] = Members.Complete(new MusicAsset { MusicAssetId = track, AssetPath = $"sounds/music/{track}" });
        foreach (var sound in Enum.GetNames<BoardSoundEffects>())
            Data.SoundAssets[sound] = Members.Complete(new SoundAsset { SoundAssetId = sound, AssetPath = $"sounds/battle/{sound}" });
        (Data.Settings.GameBackgroundMusicId, Data.Settings.BattleWinMusicId, Data.Settings.BattleLoseMusicId) = (Home, "victory", "defeat");
    }
}
