using QV.Config;

namespace QV;

/// <summary>The parts of <see cref="Gate2Helpers"/> that need a signed-in player.</summary>
public static class Gate2HelpersInGame
{
    extension(Gate2Helpers)
    {
        /// <summary>Also true for content that is shown as locked.</summary>
        public static bool ShouldShow(Gate2? gate) => UnlockUtils.HandleGate(gate, forUnlock: false);

        public static bool ShouldHide(Gate2? gate) => !Gate2Helpers.ShouldShow(gate);
    }
}
