namespace QV;

/// <summary>An element that changes with time. Its view refreshes it when the given time has come.</summary>
public interface ITemplateAssetElementRefresh
{
    /// <summary>In server time.</summary>
    DateTime NextRefreshTime { get; }

    void Refresh();
}
