namespace QV.Server;

/// <summary>A stored record has changed since it was written. <see cref="Api"/> repairs the database, and runs the request again.</summary>
internal sealed class DamagedRecordException(string message) : Exception(message);
