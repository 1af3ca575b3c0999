using QV.Wire;

namespace QV.Profile;

public partial class BasicInfo
{
    /// <summary>Without a word of the account's token.</summary>
    public override string ToString() => base.ToString().Replace($", {nameof(QuorvikUserAuthToken)}: {FieldShape.Mask}", "");
}
