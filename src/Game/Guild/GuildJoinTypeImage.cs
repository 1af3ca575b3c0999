using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows in the image beside it who may join a guild.</summary>
public sealed class GuildJoinTypeImage : TemplateAssetElement<GuildInfo>
{
    /// <summary>For open guilds, for those that take requests, and for those that invite.</summary>
    [Set] public required List<Picture> Pictures { get; init; }

    public override void Setup(GuildInfo? model, AssetLoader? loader, ITemplateSource view)
    {
        if (model is not null) Object.Need<Image>().Picture = Pictures[(int)model.JoinType];
    }
}
