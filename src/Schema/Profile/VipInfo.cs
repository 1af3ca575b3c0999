namespace QV.Profile;

public partial class VipInfo
{
    public bool IsStatusActive => Active;
}
