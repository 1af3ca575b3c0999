namespace QV;

/// <summary>The screens that lead to the present one.</summary>
public sealed class SceneManager : Singleton<SceneManager>
{
    private readonly Stack<SceneRecord> _navigationStack = new();

    /// <summary>The present one, or null before the first.</summary>
    public SceneRecord? PeekScene() => _navigationStack.TryPeek(out var top) ? top : null;

    public void Push(SceneModel model) => _navigationStack.Push(new(model));
}

public sealed record SceneRecord(SceneModel Model);
