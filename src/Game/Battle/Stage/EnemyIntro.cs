using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Plays the sound of flying cards, for the clips of the effect at the next stop.</summary>
public sealed class EnemyIntro : Component
{
    public void PlayCardFlyingFx() => BattleAudio.Play(BoardSoundEffects.CardFlying);
}
