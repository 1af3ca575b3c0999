using Vantorial.Engine;

namespace QV;

/// <summary>The heads-up display of a battle: the wave counter and the displays of the enemies.</summary>
public sealed partial class BattleHUDView : Component, IBattleControllerObserver;
