using System.Collections;

namespace QV;

/// <summary>An <see cref="OrderedMap{TKey, TValue}"/> of any types.</summary>
public interface IOrderedMap : IDictionary
{
    /// <summary>Whether setting a key that exists throws an exception, instead of replacing its value.</summary>
    bool KeepsEntries { get; set; }
}
