using Vantorial.Engine;

namespace QV;

/// <summary>Lets a clip tell everybody from here upwards that something has come so far: "card-landed".</summary>
public sealed class AnimatorEventHook : Component
{
    public void AnimatorEvent(string param) => Object.SendUp(nameof(AnimatorEventHook), param, required: true);
}
