using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>A guild's emblem in a frame that the guild has won.</summary>
public sealed class GuildWarFrameView : Component
{
    [Set] public required AsyncImage Emblem { get; init; }
    [Set] public required AsyncImage Frame { get; init; }

    public void Setup(GuildInfo guild, string frameAssetId)
    {
        Emblem.ShowEmblem(guild);
        Frame.Setup(ConfigManager.Data.Assets.GetValueOrDefault(frameAssetId));
    }
}
