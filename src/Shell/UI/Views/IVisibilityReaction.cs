namespace QV;

/// <summary>Reports its state as texts.</summary>
public interface IVisibilityReaction
{
    void SetReactionDelegate(Action<string> reaction);
}
