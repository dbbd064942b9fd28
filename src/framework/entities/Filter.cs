namespace Loomwork;

/// <summary>Which entities belong to a collection.</summary>
readonly struct Filter(Filter.Kind kind, Column? a = null, Column? b = null, Column? c = null, Column? d = null)
{
    public enum Kind { All, Any, None }

    public ulong Word(int index) => kind switch
    {
        Kind.All => Or1(a, index) & Or1(b, index) & Or1(c, index) & Or1(d, index),
        Kind.Any => Some(index),
        _ => ~Some(index),
    };

    ulong Some(int index) => Or0(a, index) | Or0(b, index) | Or0(c, index) | Or0(d, index);
    static ulong Or1(Column? column, int index) => column is null ? ulong.MaxValue : column.Word(index);
    static ulong Or0(Column? column, int index) => column is null ? 0 : column.Word(index);
}
