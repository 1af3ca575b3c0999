using Vantorial.Engine;

namespace QV;

/// <summary>Puts this device into test buckets, on servers for developers.</summary>
public sealed class DebugBucketsCategory : DebugCategory
{
    public override DebugCategoryOrder Order => DebugCategoryOrder.TestBuckets;

    protected override void SetupLayout()
    {
        var settings = Screen.World.Service<StoredSettings>();
        List<string> buckets = [.. settings.GetText(ThriftServer.TestBucketsKey).Trim().Split(',', StringSplitOptions.RemoveEmptyEntries)];
        AddCategoryButton("Debug Buckets");
        var label = AddLabel("");
        Update();
        foreach (var bucket in ConfigManager.Data.TestBuckets.Keys.Order(StringComparer.Ordinal))
            AddButton(bucket, () =>
            {
                if (!buckets.Remove(bucket)) buckets.Add(bucket);
                Update();
            });

        void Update()
        {
            var joined = string.Join(',', buckets);
            settings.Set(ThriftServer.TestBucketsKey, joined);
            label.Text = joined == "" ? "(debug test buckets disabled)" : $"debug test buckets: {joined}";
        }
    }
}
