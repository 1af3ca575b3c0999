using QV.Wire;

namespace QV.Profile;

public partial class BasicInfo
{
    /// <summary>Masks the authentication token.</summary>
    public override string ToString() => base.ToString().Replace($", {nameof(QuorvikUserAuthToken)}: {FieldShape.Mask}", "");
}
