namespace QV;

/// <summary>Tells in texts what has become of it.</summary>
public interface IVisibilityReaction
{
    void SetReactionDelegate(Action<string> reaction);
}
