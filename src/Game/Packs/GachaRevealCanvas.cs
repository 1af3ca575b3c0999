using Vantorial.Engine;

namespace QV;

/// <summary>Marks a part of a reward's effect that is shown in front of the reward. The rest of the effect is behind it.</summary>
public sealed class GachaRevealCanvas : Component;
