namespace QV.Server;

/// <summary>A column with records that <see cref="Stored"/> has written, and where the owner and kind are that were passed to it.</summary>
/// <param name="Owner">The column with the id of the owner.</param>
/// <param name="Kind">The column with the kind, or a text in SQL's quotes.</param>
internal sealed record RecordColumn(string Table, string Name, string Owner, string Kind)
{
    /// <summary>What else to set when a record comes from a backup.</summary>
    public string AlsoRestore { get; init; } = "";

    /// <summary>The statement that drops a record, up to its condition.</summary>
    public string Drop { get; init; } = $"DELETE FROM {Table}";

    /// <summary>Whether the server creates the record again from other data when it is missing.</summary>
    public bool IsCopy { get; init; }

    /// <summary>Whether the record belongs to all players whose ids it contains, not only to its owner.</summary>
    public bool IsShared { get; init; }

    /// <summary>The condition for damaged records. Damage can also change the type of a value.</summary>
    public string IsDamaged => $"(typeof({Name}) <> 'blob' OR NOT is_intact({Name}, {Owner}, {Kind}))" + (IsCopy ? $" AND {Name} IS NOT NULL" : "");

    /// <summary>The condition for the record of an owner (?1) and a kind (?2).</summary>
    public string IsOf => $"{Owner} = ?1 AND {Kind} = ?2";
}
