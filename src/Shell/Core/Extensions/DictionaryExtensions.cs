namespace QV;

public static class DictionaryExtensions
{
    public static TKey[] KeyArray<TKey, TValue>(this IDictionary<TKey, TValue> dic) => [.. dic.Keys];

    public static TValue[] ValueArray<TKey, TValue>(this IDictionary<TKey, TValue> dic) => [.. dic.Values];

    public static TKey RandomKey<TKey, TValue>(this IDictionary<TKey, TValue> dic) => dic.KeyArray().RandomItem();

    public static TValue RandomValue<TKey, TValue>(this IDictionary<TKey, TValue> dic) => dic.ValueArray().RandomItem();

    public static TValue GetOrDefault<TKey, TValue>(this IDictionary<TKey, TValue> dic, TKey key, TValue defaultValue) =>
        dic.TryGetValue(key, out var value) ? value : defaultValue;

    /// <summary>Also stores the default value for a missing key.</summary>
    public static TValue GetOrAddDefault<TKey, TValue>(this IDictionary<TKey, TValue> dic, TKey key, TValue defaultValue)
    {
        if (dic.TryGetValue(key, out var value)) return value;
        dic.Add(key, defaultValue);
        return defaultValue;
    }
}
