namespace QV;

/// <summary>Releases what it has created before its view is set up again.</summary>
public interface ITemplateAssetElementRecycler
{
    void Recycle();
}
