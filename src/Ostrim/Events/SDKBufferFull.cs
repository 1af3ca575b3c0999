using System.Globalization;

namespace Quorvik.Ostrim;

/// <summary>Events were lost, because too many were waiting.</summary>
public sealed class SDKBufferFull : CustomEvent
{
    public SDKBufferFull(int lost) : base("SDK", "BufferFull") => SetDimension(TallixDimension.Details, lost.ToString(CultureInfo.InvariantCulture));
}
