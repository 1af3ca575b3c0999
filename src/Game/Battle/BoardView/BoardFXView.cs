using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>An effect of the board that a state machine plays.</summary>
public partial class BoardFXView : PoolableObject, GemVFX
{
    public string VfxType { get; set; } = "";

    /// <returns>Null if there is nothing to play.</returns>
    public IEnumerator? LockFX(SceneObject fxRoot, SceneObject tileProxy) => null;
}
