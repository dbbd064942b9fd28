namespace Engine;

/// <summary>Names of pages next to each other, one of them chosen, each with a mark for its news.</summary>
public abstract class Tabs(string[] names) : Row
{
    readonly Badge[] badges = [.. names.Select(_ => new Badge())];

    public Action<int>? OnChoose { get; set; }

    public int Chosen { get; set => Change(ref field, value); }

    /// <summary>How many tabs are shown: not everybody sees the last ones.</summary>
    public int Count { get; set => Change(ref field, value); }

    public void ShowNews(int tab, int count) => badges[tab].Count = count;

    protected abstract Overlay NewTab(string name, Badge badge, bool isChosen);

    void Change(ref int shown, int value)
    {
        if (value == shown)
            return;
        shown = value;
        Build();
    }

    void Build() => Children = [.. names.Take(Count).Select((name, tab) => NewTab(name, badges[tab], tab == Chosen)
        .With(node => node.OnClick = () =>
        {
            Chosen = tab;
            OnChoose?.Invoke(tab);
        }))];
}
