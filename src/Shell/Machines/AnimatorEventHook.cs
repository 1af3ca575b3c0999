using Vantorial.Engine;

namespace QV;

/// <summary>Lets an animation clip notify this object and its ancestors of a moment such as "card-landed".</summary>
public sealed class AnimatorEventHook : Component
{
    public void AnimatorEvent(string param) => Object.SendUp(nameof(AnimatorEventHook), param, required: true);
}
