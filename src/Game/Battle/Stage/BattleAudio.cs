using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Plays the sound effects of a battle.</summary>
public sealed partial class BattleAudio : Component
{
    /// <param name="delay">In seconds.</param>
    public void PlayOneShot(BoardSoundEffects soundEffect, float delay) { }
}
