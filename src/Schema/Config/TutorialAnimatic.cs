namespace QV.Config;

public partial class TutorialAnimatic : IComparable<TutorialAnimatic>
{
    public int CompareTo(TutorialAnimatic? other) => string.Compare(AnimaticId, other?.AnimaticId, StringComparison.CurrentCulture);
}
