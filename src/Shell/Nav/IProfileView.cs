namespace QV;

/// <summary>A view that shows the player's profile and is refreshed when it changes.</summary>
public interface IProfileView
{
    void OnProfileRefresh();
}
