namespace Quorvik.Ostrim;

/// <summary>A step of a video that pays.</summary>
public abstract class AdVideoEvent : CustomEvent
{
    private protected AdVideoEvent(string name, AdPartner partner) : base("Ad", name) =>
        SetDimension(TallixDimension.Reason, Enum.IsDefined(partner)
            ? $"{partner}".ToLowerInvariant()
            : throw new ArgumentOutOfRangeException(nameof(partner), partner, "Unknown AdPartner, please implement!"));
}
