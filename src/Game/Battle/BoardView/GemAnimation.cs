namespace QV;

/// <summary>The motion of a gem's view. The values share bits, so that one bit can test for several motions.</summary>
[Flags]
public enum GemAnimation
{
    None = 0,
    FallOn = 1,
    Bounce = 2,
    FallOff = 4,

    /// <summary>Shared by the swap motions, never set alone.</summary>
    Swap = 8,
    SwapSecondary = 0x28,
    SwapFinish = 0x40,
    Orphaned = 0x10000,

    /// <summary>Shared by all motions that the view does not end by itself, never set alone.</summary>
    Driven = unchecked((int)0x80000000),
    SwapPrimary = Driven | 0x18,
    SweepPrimary = Driven | 0x418,
    Floating = Driven | 0x80,
    FloatStart = Driven | 0x180,
    FloatEnd = Driven | 0x280,
}
