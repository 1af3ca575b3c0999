using Microsoft.Data.Sqlite;

namespace QV.Server;

/// <summary>Reads single records from a backup, which may be damaged itself.</summary>
/// <param name="isLost">Whether a place of the file stays unreadable. Its other places are read all the same.</param>
internal sealed class BackupReader(string path, DateTime time, Func<string, bool> isLost) : IDisposable
{
    /// <summary>The error for statements that the file's tables don't match.</summary>
    private const int InvalidStatement = 1;

    private SqliteConnection? _file;

    /// <summary>Whether reading the file in another way wouldn't find more.</summary>
    private bool _isFinal;

    /// <summary>When the backup was made.</summary>
    public DateTime Time => time;

    /// <summary>Returns the rows that are readable. There are none if the backup is from a version without that table.</summary>
    /// <exception cref="SqliteException">The drive can't be read now.</exception>
    public List<T> Read<T>(string sql, Func<SqliteDataReader, T> read, params object[] values)
    {
        var all = new List<T>();
        try
        {
            _file ??= Database.Connect(path);
            using var command = Database.Command(_file, sql, values);
            using var rows = command.ExecuteReader();
            while (rows.Read()) all.Add(read(rows));
            return all;
        }
        catch (SqliteException error) when (error.SqliteErrorCode == InvalidStatement || _isFinal && Database.IsReadError(error)) { return all; }
        catch (SqliteException error) when (Database.IsReadError(error)) { UseCopy(); }
        return Read(sql, read, values);
    }

    public void Dispose() => _file?.Dispose();

    /// <summary>SQLite reports an error of the drive as damage, except while it copies pages.</summary>
    private void UseCopy()
    {
        SqliteConnection? file = null;
        try
        {
            file = _file ??= Database.Connect(path);
            _file = Database.Copy(file);
        }
        // Nothing is readable.
        catch (SqliteException error) when (Database.IsDamage(error)) { _file = Database.Connect(""); }
        catch (SqliteException) when (isLost(path)) { _file ??= Database.Connect(""); }
        if (_file != file) file?.Dispose();
        _isFinal = true;
    }
}
