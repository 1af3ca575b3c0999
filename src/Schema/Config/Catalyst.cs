using QV.Profile;

namespace QV.Config;

public partial class Catalyst
{
    public bool IsSkinShard => !string.IsNullOrEmpty(SkinId) && SkinId != ProfileConstants.NoSkin;
}
