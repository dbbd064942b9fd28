using System.Collections;
using System.Diagnostics.CodeAnalysis;
using Loomwork;

namespace OSTREL.Database;

/// <summary>Rows of one kind in the order they came in, found by id. Of equal ids the first counts.</summary>
public class DataBank<T> : IEnumerable<T> where T : DataBankItem
{
    readonly List<T> rows = [];
    readonly Dictionary<uint, int> places = [];

    /// <summary>Changes with every change of the rows, so that whatever is derived from them knows its age.</summary>
    public int Edition { get; private set; }

    public int GetCount => rows.Count;
    public T FirstData => rows[0];
    public T LastData => rows[^1];

    public T GetData(uint id) => TryGetData(id, out var row)
        ? row
        : throw new ArgumentException($"Data ID '{id}' is not in the data bank");

    public bool TryGetData(uint id, [NotNullWhen(true)] out T? row)
    {
        row = places.TryGetValue(id, out var place) ? rows[place] : null;
        return row is not null;
    }

    public Maybe<T> GetDataMaybe(uint id) => TryGetData(id, out var row) ? row : default(Maybe<T>);

    public IEnumerable<T> GetDatas(IEnumerable<uint> ids) => ids.Select(GetData);

    /// <summary>The rows themselves, not a copy: later changes show through.</summary>
    public IReadOnlyList<T> GetAll() => rows;

    /// <summary>Puts these rows in the place of all former ones.</summary>
    public virtual void Update(IEnumerable<T> newRows)
    {
        var taken = newRows.ToArray(); // whatever fails here, fails before the old rows are gone
        ClearData();
        foreach (var row in taken)
            AddData(row);
    }

    public void ClearData()
    {
        rows.Clear();
        places.Clear();
        Edition++;
    }

    public void Add(T row) => AddData(row);

    public void AddData(T row)
    {
        places.TryAdd(row.Id, rows.Count);
        rows.Add(Keep(row));
        Edition++;
    }

    /// <summary>Replaces the row with the same id. False when there is none.</summary>
    public bool Replace(T row)
    {
        if (!places.TryGetValue(row.Id, out var place))
            return false;
        rows[place] = Keep(row);
        Edition++;
        return true;
    }

    public void AddOrUpdateData(T row)
    {
        if (!Replace(row))
            AddData(row);
    }

    public void AddOrUpdateData(IEnumerable<T> changed)
    {
        foreach (var row in changed)
            AddOrUpdateData(row);
    }

    /// <summary>
    /// What stays here of a row that comes. Records that it brings along belong into banks of their own.
    /// </summary>
    protected virtual T Keep(T row) => row;

    IEnumerator<T> IEnumerable<T>.GetEnumerator() => rows.GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => rows.GetEnumerator();

    /// <summary>Removes the first row that fits, if any.</summary>
    protected void RemoveFirst(Predicate<T> fits)
    {
        var place = rows.FindIndex(fits);
        if (place >= 0)
            Update([.. rows[..place], .. rows[(place + 1)..]]);
    }

    /// <summary>Replaces the first row that fits, whatever its id, or adds the new one at the end.</summary>
    protected void ReplaceFirst(Predicate<T> fits, T row)
    {
        var place = rows.FindIndex(fits);
        if (place < 0)
            AddData(row);
        else
            Update([.. rows[..place], row, .. rows[(place + 1)..]]);
    }
}
