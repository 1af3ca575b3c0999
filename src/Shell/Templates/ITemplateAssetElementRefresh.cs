namespace QV;

/// <summary>Changes with the time of day. Its view calls it when its moment has come.</summary>
public interface ITemplateAssetElementRefresh
{
    /// <summary>By the server's clock.</summary>
    DateTime NextRefreshTime { get; }

    void Refresh();
}
