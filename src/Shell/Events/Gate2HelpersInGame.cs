using QV.Config;

namespace QV;

/// <summary>What <see cref="Gate2Helpers"/> can tell only where somebody plays.</summary>
public static class Gate2HelpersInGame
{
    extension(Gate2Helpers)
    {
        /// <summary>Also what shows locked.</summary>
        public static bool ShouldShow(Gate2? gate) => UnlockUtils.HandleGate(gate, forUnlock: false);

        public static bool ShouldHide(Gate2? gate) => !Gate2Helpers.ShouldShow(gate);
    }
}
