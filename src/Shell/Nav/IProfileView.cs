namespace QV;

/// <summary>A view that shows the player's profile, and follows it.</summary>
public interface IProfileView
{
    void OnProfileRefresh();
}
