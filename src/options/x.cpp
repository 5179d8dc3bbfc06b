namespace{int a [[maybe_unused]];}
