using Vantorial.Engine;

namespace QV;

/// <summary>Marks the button of a heading that removes all bosses that have escaped. It only shows while there are some.</summary>
public sealed class RaidBossClearAllEscapedButton : Component;
