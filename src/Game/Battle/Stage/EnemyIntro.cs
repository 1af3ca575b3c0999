using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>For the clips of what waits at the next stop: the sound of cards that fly.</summary>
public sealed class EnemyIntro : Component
{
    public void PlayCardFlyingFx() => BattleAudio.Play(BoardSoundEffects.CardFlying);
}
